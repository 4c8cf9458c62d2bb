import { useCallback, useMemo, useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { type AdmissionListItem, useAdmissionsListQuery, useDocumentCounts } from '../../data/admissions.ts'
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
import { type ApplicationFilters, filterApplications, isDocumentCount, TO_CONVERT } from './applicationFilters.ts'

interface ApplicationsCardProps extends Pick<AddressFilters<ApplicationFilters>, 'filters' | 'setFilters'> {
  instituteId: Uuid | null
}

/** What is open over the list, and for whom. */
interface Opened {
  as: 'application' | 'conversion'
  application: AdmissionListItem
}

export function ApplicationsCard({ instituteId, filters, setFilters }: ApplicationsCardProps) {
  const { q, stage, class: grade } = filters
  const query = useAdmissionsListQuery(instituteId)
  const all = query.data?.items
  const isByDocuments = isDocumentCount(q)
  const { data: documentCounts, isLoading: isCounting } = useDocumentCounts(instituteId, all, isByDocuments)
  const shown = useCallback(
    (rows: AdmissionListItem[]) => filterApplications(rows, { q, stage, class: grade }, documentCounts),
    [q, stage, grade, documentCounts],
  )
  const found = useListRows(query, shown)
  const list = isCounting ? { ...found, status: 'loading' as const, countText: '…' } : found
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
