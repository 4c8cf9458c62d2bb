import { CalendarClock } from 'lucide-react'
import { use, useId, useRef, useState } from 'react'
import { createPortal } from 'react-dom'
import { DateTimePanel } from './DateTimePanel.tsx'
import { placeDatePanel } from './datePlacement.ts'
import { formatDateTimeLabel } from './dateTimeValue.ts'
import { focusFirst } from './dialogFocus.ts'
import { FieldLabelId } from './fieldLabel.ts'
import { useDismiss, usePlacement } from './floating.ts'
import { closeByTab } from './moveFocus.ts'
import { Sheet } from './Sheet.tsx'
import { usePhone } from './useMediaQuery.ts'

export interface DateTimePicker12hProps {
  /** "YYYY-MM-DDTHH:MM" in 24-hour time, or "". */
  value: string
  onChange: (value: string) => void
  min?: string
  placeholder?: string
  disabled?: boolean
}

/** Picks a day and a 12-hour clock time: in a sheet on phones, beside its field elsewhere. */
export function DateTimePicker12h({
  value,
  onChange,
  min,
  placeholder = 'Select date & time',
  disabled,
}: DateTimePicker12hProps) {
  const valueId = useId()
  const fieldLabelId = use(FieldLabelId)
  const trigger = useRef<HTMLButtonElement>(null)
  const panel = useRef<HTMLDivElement>(null)
  const phone = usePhone()
  const [open, setOpen] = useState(false)
  const floats = open && !phone

  const placement = usePlacement(floats, (viewport) => {
    const size = { width: panel.current?.offsetWidth ?? 520, height: panel.current?.offsetHeight ?? 380 }
    return trigger.current && placeDatePanel(trigger.current.getBoundingClientRect(), viewport, size, size.height)
  })
  useDismiss(floats, (target) => [trigger, panel].some(({ current }) => current?.contains(target)), close)

  function close() {
    if (panel.current?.contains(document.activeElement)) trigger.current?.focus()
    setOpen(false)
  }

  const content = <DateTimePanel value={value} min={min} onChange={onChange} onDone={close} />
  return (
    <>
      <button
        ref={trigger}
        type="button"
        disabled={disabled}
        aria-haspopup="dialog"
        aria-expanded={open}
        aria-describedby={fieldLabelId ? valueId : undefined}
        className="tv-control tv-date-time__trigger"
        onClick={() => setOpen(!open)}
        onKeyDown={(event) => {
          if (!floats || event.key !== 'Tab' || event.shiftKey) return
          event.preventDefault()
          focusFirst(panel.current)
        }}
      >
        <CalendarClock aria-hidden="true" />
        <span id={valueId} className={`tv-truncate ${value ? '' : 'tv-select__placeholder'}`}>
          {formatDateTimeLabel(value) || placeholder}
        </span>
      </button>
      {phone && (
        <Sheet
          open={open}
          onClose={close}
          title="Select date and time"
          description="Pick a calendar date and 12-hour time."
        >
          {content}
        </Sheet>
      )}
      {floats &&
        createPortal(
          // oxlint-disable-next-line jsx-a11y/no-noninteractive-element-interactions -- only leads the focus out again
          <div
            ref={panel}
            role="dialog"
            aria-label="Select date and time"
            data-state="open"
            className="tv-themed-menu tv-date-time__popover"
            style={placement ?? undefined}
            onKeyDown={(event) => closeByTab(event, close)}
          >
            {content}
          </div>,
          document.body,
        )}
    </>
  )
}
