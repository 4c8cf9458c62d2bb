import { getRouteApi } from '@tanstack/react-router'
import { ArrowLeft, Pencil, Save, Trash2, X } from 'lucide-react'
import { useId, useState } from 'react'
import { useInstituteContext } from '../core/institute/InstituteContext.tsx'
import { resolveWritesEnabled } from '../core/listState.ts'
import { useParentDetailQuery } from '../data/parents.ts'
import { AppShell } from '../shell/frame/AppShell.tsx'
import { ModuleHero } from '../shell/frame/ModuleHero.tsx'
import { Button } from '../shell/kit/Button.tsx'
import { ButtonLink } from '../shell/kit/ButtonLink.tsx'
import { PageStack } from '../shell/kit/PageStack.tsx'
import { RecordState } from '../shell/kit/RecordState.tsx'
import { DeleteParentDialog } from './parents/DeleteParentDialog.tsx'
import { ParentEditForm } from './parents/ParentEditForm.tsx'
import { ParentLinksCard } from './parents/ParentLinksCard.tsx'
import { ParentProfileCard } from './parents/ParentProfileCard.tsx'
import { resolveParentDetailView } from './parents/parentView.ts'
import { useParentWrite } from './parents/useParentWrite.ts'
import { type ParentUpdateInput, updateParent } from './parentWrites.ts'

const route = getRouteApi('/parents/$id')

const STATE_TEXTS = {
  loading: 'Loading parent profile…',
  needsInstitute: 'Select an institute to load this parent profile.',
  forbidden: 'You do not have access to this parent.',
  error: 'Failed to load parent profile.',
  empty: 'Parent not found.',
}

function ParentPage() {
  const { id } = route.useParams()
  const { activeInstituteId } = useInstituteContext()
  // What was begun for one parent must not go on with another.
  return <ParentDetailPage key={`${activeInstituteId} ${id}`} parentId={id} />
}

function ParentDetailPage({ parentId }: { parentId: string }) {
  const navigate = route.useNavigate()
  const formId = useId()
  const institute = useInstituteContext()
  const canWrite = resolveWritesEnabled(true, institute)
  const query = useParentDetailQuery(institute.activeInstituteId, parentId, institute.status === 'ready')
  const { parent, ...state } = resolveParentDetailView(institute, query)

  const [mode, setMode] = useState<'reading' | 'editing' | 'deleting'>('reading')
  const isEditing = parent !== null && mode === 'editing'
  const { busy, write } = useParentWrite()

  async function save(changes: ParentUpdateInput) {
    const outcome = { done: 'Parent updated', failed: 'Failed to update parent' }
    if (await write(() => updateParent(parentId, changes), outcome)) setMode('reading')
  }

  const heading = { title: parent?.name ?? 'Parent profile', subtitle: 'Guardian directory record' }
  return (
    <AppShell
      {...heading}
      actions={
        <>
          {isEditing && (
            <>
              <Button type="button" onClick={() => setMode('reading')}>
                <X aria-hidden="true" /> Cancel
              </Button>
              <Button type="submit" form={formId} variant="primary" loading={busy}>
                {!busy && <Save aria-hidden="true" />} Save
              </Button>
            </>
          )}
          {!isEditing && parent && canWrite && (
            <>
              <Button type="button" variant="danger" onClick={() => setMode('deleting')}>
                <Trash2 aria-hidden="true" /> Delete
              </Button>
              <Button type="button" variant="primary" onClick={() => setMode('editing')}>
                <Pencil aria-hidden="true" /> Edit
              </Button>
            </>
          )}
          <ButtonLink to="/parents" variant="outline">
            <ArrowLeft aria-hidden="true" /> Back to parents
          </ButtonLink>
        </>
      }
    >
      <ModuleHero eyebrow="People" {...heading} />
      <PageStack>
        {!parent && <RecordState record={state} texts={STATE_TEXTS} onRetry={() => void query.refetch()} />}
        {isEditing && <ParentEditForm id={formId} parent={parent} onSave={(changes) => void save(changes)} />}
        {parent && !isEditing && (
          <>
            <ParentProfileCard parent={parent} />
            <ParentLinksCard parent={parent} canWrite={canWrite} />
          </>
        )}
      </PageStack>
      {parent && mode === 'deleting' && (
        <DeleteParentDialog
          parent={parent}
          subtitle={`This will permanently remove ${parent.name}.`}
          onClose={() => setMode('reading')}
          leavePage={() => navigate({ to: '/parents' })}
        />
      )}
    </AppShell>
  )
}

export { ParentPage as component }
