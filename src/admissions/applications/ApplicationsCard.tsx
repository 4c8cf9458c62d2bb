import { useMemo, useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { AdmissionListItem } from '../../data/admissions/admissions.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { DataList } from '../../shell/kit/lists/DataList.tsx'
import type { AddressFilters } from '../../shell/search/useAddressFilters.ts'
import { ConvertToStudentDialog } from '../conversion/ConvertToStudentDialog.tsx'
import { PortalButton } from '../portal/PortalButton.tsx'
import { ApplicationDialog } from './ApplicationDialog.tsx'
import { ApplicationsToolbar } from './ApplicationsToolbar.tsx'
import { applicationColumns } from './applicationColumns.tsx'
import { type ApplicationFilters, TO_CONVERT } from './applicationFilters.ts'
import { useFoundApplications } from './useFoundApplications.ts'

interface ApplicationsCardProps extends Pick<AddressFilters<ApplicationFilters>, 'filters' | 'setFilters'> {
  instituteId: Uuid | null
}

/** The open dialog and its application. */
interface Opened {
  as: 'application' | 'conversion'
  application: AdmissionListItem
}

export function ApplicationsCard({ instituteId, filters, setFilters }: ApplicationsCardProps) {
  const { all, found: list } = useFoundApplications(instituteId, filters)
  const [opened, setOpened] = useState<Opened | null>(null)
  const close = () => setOpened(null)
  const mayDecide = instituteId !== null
  const { columns, open, convert } = useMemo(() => {
    const openAs = (as: Opened['as']) => (application: AdmissionListItem) => setOpened({ as, application })
    const onConvert = mayDecide ? openAs('conversion') : null
    return { columns: applicationColumns(onConvert), open: openAs('application'), convert: onConvert }
  }, [mayDecide])

  function empty() {
    if (all?.length === 0) return { title: 'No applications found for this institute.' }
    const isWaitingList = filters.stage === TO_CONVERT && !filters.q && filters.class === 'all'
    if (!isWaitingList) return { title: 'No applications match your filters.' }
    return {
      title: 'No approved applicants waiting to be added as students.',
      hint: 'Approve an application in the Admissions portal, then return here to create their student record.',
      action: (
        <>
          <Button type="button" onClick={() => void list.refetch()}>
            Refresh list
          </Button>
          <PortalButton portal="admissions" destination="applications">
            Review applications
          </PortalButton>
        </>
      ),
    }
  }

  return (
    <Card>
      <ApplicationsToolbar applications={all} filters={filters} setFilters={setFilters} countText={list.countText} />
      <DataList
        list={list}
        things="applications"
        columns={columns}
        rowHeight={48}
        cardHeight={84}
        onOpen={open}
        empty={empty()}
      />
      {opened?.as === 'application' && (
        <ApplicationDialog
          // Use the current row, so that the open dialog shows a decision immediately.
          application={all?.find(({ id }) => id === opened.application.id) ?? opened.application}
          instituteId={instituteId}
          onConvert={convert}
          onClose={close}
        />
      )}
      {instituteId && opened?.as === 'conversion' && (
        <ConvertToStudentDialog instituteId={instituteId} application={opened.application} onClose={close} />
      )}
    </Card>
  )
}
