import { UserPlus } from 'lucide-react'
import { type Dispatch, type SetStateAction, useState } from 'react'
import { useInstituteContext } from '../core/institute/InstituteContext.tsx'
import { resolveWritesEnabled } from '../core/listState.ts'
import { MODULE_LABELS } from '../core/pageLabels.ts'
import { AppShell } from '../shell/frame/AppShell.tsx'
import { ModuleHero } from '../shell/frame/ModuleHero.tsx'
import { Button } from '../shell/kit/Button.tsx'
import { Card } from '../shell/kit/Card.tsx'
import { type AddressFilters, useAddressFilters } from '../shell/useAddressFilters.ts'
import { useWriteGuard } from '../shell/writeGuard.tsx'
import { AddParentDialog } from './parents/AddParentDialog.tsx'
import { ParentsList } from './parents/ParentsList.tsx'
import { ParentsToolbar } from './parents/ParentsToolbar.tsx'
import { isFiltered, PARENT_FILTERS, type ParentPageFilters } from './parents/parentFilters.ts'
import { BLANK_PARENT_FORM, type ParentForm } from './parents/parentForm.ts'
import { useParentPages } from './parents/useParentPages.ts'

function ParentsPage() {
  const { activeInstituteId } = useInstituteContext()
  const address = useAddressFilters(PARENT_FILTERS)
  const [newParent, setNewParent] = useState(BLANK_PARENT_FORM)
  const [ownerId, setOwnerId] = useState(activeInstituteId)
  if (ownerId !== activeInstituteId) {
    setOwnerId(activeInstituteId)
    // The children go to school in the institute before.
    setNewParent({ ...newParent, studentIds: [], refusal: null })
  }
  // Another institute starts afresh, but for what somebody has typed about a new parent.
  return <ParentDirectory key={activeInstituteId} {...address} newParent={newParent} setNewParent={setNewParent} />
}

interface ParentDirectoryProps extends AddressFilters<ParentPageFilters> {
  newParent: ParentForm
  setNewParent: Dispatch<SetStateAction<ParentForm>>
}

function ParentDirectory({ filters, setFilters, newParent, setNewParent }: ParentDirectoryProps) {
  const institute = useInstituteContext()
  const { guardWriteAction } = useWriteGuard()
  const [isAdding, setIsAdding] = useState(false)
  const canWrite = resolveWritesEnabled(institute)
  const instituteId = canWrite ? institute.activeInstituteId : null
  const parents = useParentPages(filters)
  const subtitle = `${parents.countText} guardians`

  return (
    <AppShell
      title="Parent Directory"
      actions={
        canWrite && (
          <Button type="button" variant="primary" onClick={() => guardWriteAction(() => setIsAdding(true))}>
            <UserPlus aria-hidden="true" /> Add Parent
          </Button>
        )
      }
    >
      <ModuleHero eyebrow="People" title={MODULE_LABELS.parents} subtitle={subtitle} />
      <Card>
        <ParentsToolbar filters={filters} onFilter={setFilters} />
        <ParentsList
          parents={parents}
          canWrite={canWrite}
          emptyHint={isFiltered(filters) ? 'Try another search or status filter.' : 'No guardians yet'}
        />
      </Card>
      {instituteId && isAdding && (
        <AddParentDialog
          instituteId={instituteId}
          form={newParent}
          setForm={setNewParent}
          onClose={() => setIsAdding(false)}
        />
      )}
    </AppShell>
  )
}

export { ParentsPage as component }
