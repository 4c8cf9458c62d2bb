import { useCallback, useMemo, useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { counted } from '../../core/format/counted.ts'
import { type AdmissionListItem, useAdmissionsListQuery } from '../../data/admissions.ts'
import { AddressSearchInput } from '../../shell/AddressSearchInput.tsx'
import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { SegmentedControl } from '../../shell/kit/fields/SegmentedControl.tsx'
import { CascadingFiltersMenu } from '../../shell/kit/filters/CascadingFiltersMenu.tsx'
import { PageToolbar } from '../../shell/kit/filters/PageToolbar.tsx'
import { ToolbarMeta } from '../../shell/kit/filters/ToolbarMeta.tsx'
import { ToolbarSpacer } from '../../shell/kit/filters/ToolbarSpacer.tsx'
import { DataList } from '../../shell/kit/lists/DataList.tsx'
import { useListRows } from '../../shell/kit/lists/listRows.ts'
import type { AddressFilters } from '../../shell/useAddressFilters.ts'
import { ConvertToStudentDialog } from '../conversion/ConvertToStudentDialog.tsx'
import { PortalButton } from '../portal/PortalButton.tsx'
import { ApplicationDialog } from './ApplicationDialog.tsx'
import { applicationColumns } from './applicationColumns.tsx'
import {
  type ApplicationFilters,
  classChoices,
  filterApplications,
  stageChoices,
  TO_CONVERT,
} from './applicationFilters.ts'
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

  return (
    <Card>
      <PageToolbar>
        <SegmentedControl
          label="Stage"
          className="tv-application-stages"
          value={stage}
          options={stageChoices(all)}
          onChange={(next) => setFilters({ stage: next })}
        />
        <AddressSearchInput
          placeholder="Search ID, student, class…"
          value={q}
          onSearch={(text) => setFilters({ q: text })}
        />
        <CascadingFiltersMenu
          groups={[
            {
              id: 'class',
              label: 'Class',
              value: grade,
              options: [{ value: 'all', label: 'All classes' }, ...classChoices(all)],
              onChange: (next) => setFilters({ class: next }),
            },
          ]}
        />
        <ToolbarSpacer />
        <ToolbarMeta>{counted(list.countText, 'result')}</ToolbarMeta>
      </PageToolbar>
      <DataList
        list={list}
        things="applications"
        columns={columns}
        rowHeight={48}
        cardHeight={76}
        onOpen={open}
        empty={
          all?.length === 0
            ? { title: 'No applications found for this institute.' }
            : stage === TO_CONVERT
              ? {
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
              : { title: 'No applications match your filters.' }
        }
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
