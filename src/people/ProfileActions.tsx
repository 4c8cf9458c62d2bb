import { Pencil, Save, Trash2, X } from 'lucide-react'
import type { FormControls } from '../shell/form/useForm.ts'
import { Button } from '../shell/kit/Button.tsx'
import { WriteButton } from '../shell/writes/WriteButton.tsx'

export type ProfileMode = 'reading' | 'editing' | 'deleting'

interface ProfileActionsProps {
  mode: ProfileMode
  onMode: (mode: ProfileMode) => void
  form: FormControls
}

/** The buttons of a student's or parent's profile page. */
export function ProfileActions({ mode, onMode, form }: ProfileActionsProps) {
  if (mode === 'editing') {
    return (
      <>
        <Button type="button" disabled={form.busy} onClick={() => form.leave()}>
          <X aria-hidden="true" /> Cancel
        </Button>
        <Button type="submit" form={form.id} variant="primary" loading={form.busy}>
          <Save aria-hidden="true" /> Save
        </Button>
      </>
    )
  }
  return (
    <>
      <WriteButton variant="danger" onClick={() => onMode('deleting')}>
        <Trash2 aria-hidden="true" /> Delete
      </WriteButton>
      <WriteButton variant="primary" onClick={() => onMode('editing')}>
        <Pencil aria-hidden="true" /> Edit
      </WriteButton>
    </>
  )
}
