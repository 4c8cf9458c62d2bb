import { CalendarClock } from 'lucide-react'
import { use, useId, useRef, useState } from 'react'
import { FieldLabelId } from '../fields/fieldLabel.ts'
import { FloatingPanel } from '../panels/FloatingPanel.tsx'
import { opensPanel } from '../panels/floating.ts'
import { ModalPanel } from '../panels/ModalPanel.tsx'
import { focusFirst } from '../panels/moveFocus.ts'
import { usePhone } from '../useMediaQuery.ts'
import { DateTimePanel } from './DateTimePanel.tsx'
import { formatDateTimeLabel } from './dateTimeValue.ts'

interface DateTimePicker12hProps {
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
  const id = useId()
  const valueId = `${id}-value`
  const fieldLabelId = use(FieldLabelId)
  const trigger = useRef<HTMLButtonElement>(null)
  const panel = useRef<HTMLDivElement>(null)
  const phone = usePhone()
  const [open, setOpen] = useState(false)
  const floats = open && !phone
  const close = () => setOpen(false)

  const content = <DateTimePanel value={value} min={min} onChange={onChange} onDone={close} />
  return (
    <>
      <button
        {...opensPanel(id, open)}
        ref={trigger}
        type="button"
        disabled={disabled}
        aria-haspopup="dialog"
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
      {open && phone && (
        <ModalPanel
          aria-label="Select date and time"
          aria-description="Pick a calendar date and 12-hour time."
          className="tv-layer__bottom"
          onClose={close}
        >
          {content}
        </ModalPanel>
      )}
      {floats && (
        <FloatingPanel
          id={id}
          ref={panel}
          anchor={trigger}
          gap={6}
          mayCover
          role="dialog"
          aria-label="Select date and time"
          onClose={close}
        >
          {content}
        </FloatingPanel>
      )}
    </>
  )
}
