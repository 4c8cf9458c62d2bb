/*
 * Lets the user choose, replace or delete one file and hands the prepared result to the parent,
 * which owns the value. The empty tile and the Replace button both click the file input through a
 * ref, and the chosen file then goes through take. The component itself remembers only whether a
 * file is being prepared and why the last attempt failed.
 */
import { FileText, ImageUp } from 'lucide-react'
import { useRef, useState } from 'react'
import {
  attachmentAcceptTypes,
  attachmentHintText,
  type PreparedAttachment,
  prepareAttachment,
  type UploadKind,
} from '../../core/files/prepareUpload.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { FieldGroup } from '../../shell/kit/fields/FieldGroup.tsx'
import { FileChooser } from '../../shell/kit/fields/FileChooser.tsx'

interface AttachmentFieldProps {
  label: string
  kind: UploadKind
  value: PreparedAttachment | null
  /**
   * Receives null when the user deletes the file.
   */
  onChange: (attachment: PreparedAttachment | null) => void
}

/** Picks one file and shrinks it so that it can be stored inside a record. */
export function AttachmentField({ label, kind, value, onChange }: AttachmentFieldProps) {
  const chooser = useRef<HTMLInputElement>(null)
  const [busy, setBusy] = useState(false)
  const [failure, setFailure] = useState<string | null>(null)
  const choose = () => chooser.current?.click()
  // Decides between a picture preview and a file icon. A file that is not an image is labelled as
  // a PDF.
  const isImage = value?.mimeType.startsWith('image/')
  // Follows the kind the field asks for, because the empty tile has no file to judge by.
  const Icon = kind === 'image' ? ImageUp : FileText

  // Failures end up as text under the field, so the caller can ignore the promise. If preparing a
  // replacement fails, onChange is not reached and the earlier file stays.
  async function take(file: File) {
    setBusy(true)
    setFailure(null)
    try {
      onChange(await prepareAttachment(file, kind))
    } catch (error) {
      setFailure(error instanceof Error ? error.message : 'Upload failed')
    }
    // Runs after success and failure alike, because the catch block does not rethrow. Otherwise
    // the controls would stay disabled after a failed file.
    setBusy(false)
  }

  // Clears the message as well, or the error of a failed replacement would remain on an emptied
  // field.
  function remove() {
    setFailure(null)
    onChange(null)
  }

  // The size is rounded to whole units of 1024 bytes: 150000 bytes read "146 KB", and a file below
  // 512 bytes reads "0 KB".
  return (
    <FieldGroup label={label} error={failure}>
      <FileChooser
        ref={chooser}
        accept={attachmentAcceptTypes(kind)}
        aria-label={label}
        disabled={busy}
        onChoose={(file) => void take(file)}
      />
      {value ? (
        <div className="tv-attachment">
          {isImage ? (
            <img src={value.dataUrl} alt="" className="tv-attachment__picture" />
          ) : (
            <FileText aria-hidden="true" className="tv-attachment__picture" />
          )}
          <div className="tv-grow">
            <p className="tv-strong tv-truncate">{value.fileName}</p>
            <p className="tv-muted tv-text-small">
              {Math.round(value.size / 1024)} KB · {isImage ? 'Image' : 'PDF'}
            </p>
          </div>
          <div className="tv-btn-group">
            <Button type="button" size="sm" loading={busy} onClick={choose}>
              {busy ? 'Working…' : 'Replace'}
            </Button>
            <Button type="button" size="sm" variant="ghost" disabled={busy} onClick={remove}>
              Delete
            </Button>
          </div>
        </div>
      ) : (
        <button type="button" disabled={busy} className="tv-attachment tv-attachment--empty" onClick={choose}>
          <Icon aria-hidden="true" />
          <span>
            <span className="tv-strong">{busy ? 'Processing…' : 'Upload file'}</span>
            <span className="tv-attachment__hint">{attachmentHintText(kind)}</span>
          </span>
        </button>
      )}
    </FieldGroup>
  )
}
