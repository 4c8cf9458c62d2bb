import { Pencil, Save, Trash2, X } from 'lucide-react'
import type { FormControls } from '../shell/form/useForm.ts'
import { Button } from '../shell/kit/Button.tsx'
import { useWriteGuard } from '../shell/writeGuard.tsx'

export type ProfileMode = 'reading' | 'editing' | 'deleting'

interface ProfileActionsProps {
  mode: ProfileMode
  onMode: (mode: ProfileMode) => void
  form: FormControls
}

/** What can be done with somebody's record, on the page that shows it. */
export function ProfileActions({ mode, onMode, form }: ProfileActionsProps) {
  const { guardWriteAction } = useWriteGuard()
  if (mode === 'editing') {
    return (
      <>
        <Button type="button" disabled={form.busy} onClick={() => form.leave()}>
          <X aria-hidden="true" /> Cancel
        </Button>
        {/* Without a key it would be the "Edit" button made over, whose press then sends the form that it opened. */}
        <Button key="save" type="submit" form={form.id} variant="primary" loading={form.busy}>
          <Save aria-hidden="true" /> Save
        </Button>
      </>
    )
  }
  return (
    <>
      <Button type="button" variant="danger" onClick={() => guardWriteAction(() => onMode('deleting'))}>
        <Trash2 aria-hidden="true" /> Delete
      </Button>
      <Button type="button" variant="primary" onClick={() => guardWriteAction(() => onMode('editing'))}>
        <Pencil aria-hidden="true" /> Edit
      </Button>
    </>
  )
}
