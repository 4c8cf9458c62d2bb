import { useNavigate } from '@tanstack/react-router'
import { UserPlus } from 'lucide-react'
import { useCallback, useState } from 'react'
import type { Uuid } from '../core/api/wireTypes.ts'
import { useInstituteContext } from '../core/institute/InstituteContext.tsx'
import { resolveWritesEnabled } from '../core/listState.ts'
import { MODULE_LABELS } from '../core/pageLabels.ts'
import type { ParentListItem } from '../data/parents.ts'
import { AddressSearchInput } from '../shell/AddressSearchInput.tsx'
import { AppShell } from '../shell/frame/AppShell.tsx'
import { ModuleHero } from '../shell/frame/ModuleHero.tsx'
import { Button } from '../shell/kit/Button.tsx'
import { Card } from '../shell/kit/Card.tsx'
import { CascadingFiltersMenu } from '../shell/kit/CascadingFiltersMenu.tsx'
import { ListPanel } from '../shell/kit/ListPanel.tsx'
import { LoadMore } from '../shell/kit/LoadMore.tsx'
import { PageToolbar } from '../shell/kit/PageToolbar.tsx'
import { useAddressFilters } from '../shell/useAddressFilters.ts'
import { AddParentDialog } from './parents/AddParentDialog.tsx'
import { ParentRowMenu } from './parents/ParentRowMenu.tsx'
import { ParentRows } from './parents/ParentRows.tsx'
import { PARENT_STATUS_OPTIONS, type ParentsListFilters } from './parents/parentFilters.ts'
import { useParentsDirectory } from './parents/useParentsDirectory.ts'

const NO_FILTERS: ParentsListFilters = { q: '', status: 'all' }

function ParentsPage() {
  const institute = useInstituteContext()
  const { activeInstituteId } = institute
  const canWrite = resolveWritesEnabled(true, institute)
  const { filters, setFilters } = useAddressFilters(NO_FILTERS)
  const isFiltered = filters.q.trim() !== '' || filters.status !== 'all'
  const { list, pages } = useParentsDirectory(filters)
  const isLoaded = list.status === 'ready' || list.status === 'empty'
  const count = isLoaded ? `${list.items.length}${pages.hasNextPage ? '+' : ''} guardians` : '… guardians'

  /** The institute that gets a new parent. */
  const [addingTo, setAddingTo] = useState<Uuid | null>(null)

  const navigate = useNavigate()
  const open = useCallback(
    ({ id }: ParentListItem) => void navigate({ to: '/parents/$id', params: { id } }),
    [navigate],
  )
  const menu = useCallback(
    (parent: ParentListItem) => <ParentRowMenu parent={parent} onOpen={() => open(parent)} />,
    [open],
  )
  const addButton = canWrite && (
    <Button type="button" variant="primary" onClick={() => setAddingTo(activeInstituteId)}>
      <UserPlus /> Add Parent
    </Button>
  )

  return (
    <AppShell title="Parent Directory" subtitle={count} actions={addButton}>
      <ModuleHero eyebrow="People" title={MODULE_LABELS.parents} subtitle={count} />
      <Card>
        <PageToolbar>
          <AddressSearchInput
            value={filters.q}
            onSearch={(q) => setFilters({ q })}
            placeholder="Search guardian, email, phone, or ID…"
          />
          <CascadingFiltersMenu
            groups={[
              {
                id: 'status',
                label: 'Status',
                value: filters.status,
                options: PARENT_STATUS_OPTIONS,
                onChange: (status) => setFilters({ status }),
              },
            ]}
          />
        </PageToolbar>
        <ListPanel
          list={list}
          things="guardians"
          empty={{
            title: 'No guardians found',
            hint: isFiltered ? 'Try another search or status filter.' : 'No guardians yet',
          }}
          onRetry={() => void pages.refetch()}
        >
          {(rows) => (
            <ParentRows
              rows={rows}
              onOpen={open}
              menu={canWrite ? menu : undefined}
              footer={<LoadMore pages={pages} />}
            />
          )}
        </ListPanel>
      </Card>
      {activeInstituteId && (
        <AddParentDialog
          key={activeInstituteId}
          open={addingTo === activeInstituteId}
          instituteId={activeInstituteId}
          onClose={() => setAddingTo(null)}
        />
      )}
    </AppShell>
  )
}

export { ParentsPage as component }
