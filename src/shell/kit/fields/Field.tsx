import { type ReactNode, type RefObject, useCallback, useId, useRef, useState, useSyncExternalStore } from 'react'
import { FieldHead, type FieldHeadProps } from './FieldHead.tsx'
import { FieldLabelId, FieldNote } from './fieldLabel.ts'
import { isUnreadable, VALIDITY_CHANGE } from './useTypedText.ts'

export interface FieldProps extends FieldHeadProps {
  className?: string
  /** The control. Clicking anywhere on the field focuses it. */
  children: ReactNode
}

export function Field({ className = '', error, children, ...head }: FieldProps) {
  const labelId = useId()
  const noteId = useId()
  const label = useRef<HTMLLabelElement>(null)
  const { complaint, onInvalidCapture } = useComplaint(label)
  const problem = complaint || error
  const note = problem || head.hint ? { id: noteId, isError: Boolean(problem) } : undefined
  const control = <FieldNote value={note}>{children}</FieldNote>
  return (
    <label ref={label} className={`tv-field ${className}`} onInvalidCapture={onInvalidCapture}>
      <FieldHead id={labelId} noteId={noteId} error={problem} {...head} />
      <FieldLabelId value={labelId}>{control}</FieldLabelId>
    </label>
  )
}

/**
 * Returns the error message of the control in the field if its text is not a valid value. The message is shown once the
 * control has fired `invalid`, which happens when the control is left or the form is sent.
 */
function useComplaint(label: RefObject<HTMLLabelElement | null>) {
  const [isAsked, setIsAsked] = useState(false)
  const subscribe = useCallback(
    (onChange: () => void) => {
      const field = label.current
      field?.addEventListener(VALIDITY_CHANGE, onChange)
      // A native time field fires no event when half a time is removed.
      field?.addEventListener('focusout', onChange)
      return () => {
        field?.removeEventListener(VALIDITY_CHANGE, onChange)
        field?.removeEventListener('focusout', onChange)
      }
    },
    [label],
  )
  const complaint = useSyncExternalStore(subscribe, () => {
    const control = label.current?.control
    if (!isUnreadable(control)) return ''
    return control.type === 'time' ? 'Complete the time' : control.validationMessage
  })
  return { complaint: isAsked && complaint, onInvalidCapture: () => setIsAsked(true) }
}
