import { ImageUp, X } from 'lucide-react'
import { type DragEvent, useId, useRef, useState } from 'react'
import { FileChooser } from '../../shell/kit/fields/FileChooser.tsx'
import { IconButton } from '../../shell/kit/IconButton.tsx'
import { logoRefusal } from './validators.ts'

interface SchoolLogoPickerProps {
  /** The logo as a data URL, or "" if none is chosen. */
  preview: string
  onChange: (dataUrl: string) => void
}

export function SchoolLogoPicker({ preview, onChange }: SchoolLogoPickerProps) {
  const labelId = useId()
  const chooser = useRef<HTMLInputElement>(null)
  const [refusal, setRefusal] = useState<string | null>(null)
  const [isOver, setIsOver] = useState(false)

  const take = (file: File | undefined) => {
    if (!file) return
    const found = logoRefusal(file)
    setRefusal(found)
    if (found) return
    const reader = new FileReader()
    reader.onload = () => {
      if (typeof reader.result === 'string') onChange(reader.result)
    }
    reader.readAsDataURL(file)
  }

  const followDrag = (over: boolean) => (event: DragEvent) => {
    event.preventDefault()
    setIsOver(over)
  }

  return (
    <div className="tv-auth-field">
      <span id={labelId} className="tv-auth-field__head">
        <span>
          School logo <span className="tv-muted">(optional)</span>
        </span>
      </span>
      <FileChooser ref={chooser} accept="image/*" onChoose={take} />
      {preview ? (
        <div className="tv-logo-picker tv-logo-picker--chosen">
          <img src={preview} alt="School logo" className="tv-logo-picker__image" />
          <span className="tv-grow">Logo uploaded</span>
          <IconButton type="button" label="Remove logo" onClick={() => onChange('')}>
            <X />
          </IconButton>
        </div>
      ) : (
        <button
          type="button"
          aria-describedby={labelId}
          className={`tv-logo-picker ${isOver ? 'tv-logo-picker--over' : ''}`}
          onClick={() => chooser.current?.click()}
          onDragOver={followDrag(true)}
          onDragLeave={followDrag(false)}
          onDrop={(event) => {
            followDrag(false)(event)
            take(event.dataTransfer.files[0])
          }}
        >
          <ImageUp aria-hidden />
          <span>
            <span className="tv-logo-picker__title">Upload school logo</span>
            <span className="tv-logo-picker__hint">PNG or JPG · optional</span>
          </span>
        </button>
      )}
      {refusal && (
        <p role="alert" className="tv-auth-field__error">
          {refusal}
        </p>
      )}
    </div>
  )
}
