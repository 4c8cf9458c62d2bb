import { useCallback, useMemo, useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { type AdmissionListItem, useAdmissionsListQuery } from '../../data/admissions.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { DataList } from '../../shell/kit/lists/DataList.tsx'
import { useListRows } from '../../shell/kit/lists/listRows.ts'
import type { AddressFilters } from '../../shell/useAddressFilters.ts'
import { ConvertToStudentDialog } from '../conversion/ConvertToStudentDialog.tsx'
import { PortalButton } from '../portal/PortalButton.tsx'
import { ApplicationDialog } from './ApplicationDialog.tsx'
import { ApplicationsToolbar } from './ApplicationsToolbar.tsx'
import { applicationColumns } from './applicationColumns.tsx'
import { type ApplicationFilters, filterApplications, TO_CONVERT } from './applicationFilters.ts'
import { RejectionDialog } from './RejectionDialog.tsx'

interface ApplicationsCardProps extends Pick<AddressFilters<ApplicationFilters>, 'filters' | 'setFilters'> {
  instituteId: Uuid | null
}

/** What is open over the list, and for whom. */
interface Opened {
  as: 'application' | 'conversion' | 'rejection'
  application: AdmissionListItem
}

export function ApplicationsCard({ instituteId, filters, setFilters }: ApplicationsCardProps) {
  const { q, stage, class: grade } = filters
  const query = useAdmissionsListQuery(instituteId)
  const shown = useCallback(
    (rows: AdmissionListItem[]) => filterApplications(rows, { q, stage, class: grade }),
    [q, stage, grade],
  )
  const list = useListRows(query, shown)
  const all = query.data?.items
  const [opened, setOpened] = useState<Opened | null>(null)
  const close = () => setOpened(null)
  const mayDecide = instituteId !== null
  const { steps, open } = useMemo(() => {
    const openAs = (as: Opened['as']) => (application: AdmissionListItem) => setOpened({ as, application })
    return { steps: { onConvert: openAs('conversion'), onReject: openAs('rejection') }, open: openAs('application') }
  }, [])
  const columns = useMemo(() => applicationColumns(mayDecide ? steps : null), [mayDecide, steps])

  function empty() {
    if (all?.length === 0) return { title: 'No applications found for this institute.' }
    if (stage !== TO_CONVERT) return { title: 'No applications match your filters.' }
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
          // A decision shows in the open dialog too.
          application={all?.find(({ id }) => id === opened.application.id) ?? opened.application}
          instituteId={instituteId}
          steps={mayDecide ? steps : null}
          onClose={close}
        />
      )}
      {opened?.as === 'rejection' && <RejectionDialog application={opened.application} onClose={close} />}
      {instituteId && opened?.as === 'conversion' && (
        <ConvertToStudentDialog instituteId={instituteId} application={opened.application} onClose={close} />
      )}
    </Card>
  )
}
