import { type ReactNode, type RefObject, useCallback, useId, useRef, useState, useSyncExternalStore } from 'react'
import { FieldHead, type FieldHeadProps } from './FieldHead.tsx'
import { FieldLabelId, FieldNote } from './fieldLabel.ts'
import { VALIDITY_CHANGE } from './useTypedText.ts'

export interface FieldProps extends FieldHeadProps {
  className?: string
  /** The control. A press anywhere on the field reaches it. */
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
 * Some controls hold a text that makes no value, such as half a date. They say so with `setCustomValidity`, and the form
 * makes them complain when it is sent. From then on the field shows what its control says.
 */
function useComplaint(label: RefObject<HTMLLabelElement | null>) {
  const [isAsked, setIsAsked] = useState(false)
  const subscribe = useCallback(
    (onChange: () => void) => {
      const field = label.current
      field?.addEventListener(VALIDITY_CHANGE, onChange)
      return () => field?.removeEventListener(VALIDITY_CHANGE, onChange)
    },
    [label],
  )
  const complaint = useSyncExternalStore(subscribe, () => {
    const control = label.current?.control
    return control instanceof HTMLInputElement && control.validity.customError ? control.validationMessage : ''
  })
  return { complaint: isAsked && complaint, onInvalidCapture: () => setIsAsked(true) }
}
