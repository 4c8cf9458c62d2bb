/*
 * Shows one applicant's file in a large dialog: facts, office notes, timeline and a tile for each
 * document. It keeps no state and does not know whether the file is a student's or a teacher's,
 * since the caller has already brought both into one shape.
 */
import { documentBadge } from '../../admissions/applications/admissionWords.tsx'
import { shortMoment } from '../../core/format/dateFormat.ts'
import { formatShortDate } from '../../core/format/dates.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { FactList } from '../../shell/kit/FactList.tsx'
import { Modal } from '../../shell/kit/panels/Modal.tsx'
import type { ApplicantFile } from './ApplicantFilesView.tsx'
import type { DemoDocument } from './demoDocuments.ts'

interface ApplicantFileDialogProps {
  /**
   * Its notes and its step labels are used as React keys, so neither may repeat within a file.
   */
  file: ApplicantFile
  /**
   * The dialog is always drawn open; the owner closes it by no longer rendering it.
   */
  onClose: () => void
}

export function ApplicantFileDialog({ file, onClose }: ApplicantFileDialogProps) {
  // Notes may be left out; the empty default then drops the whole section with its heading.
  const { title, subtitle, facts, notes = [], documents, timeline } = file
  return (
    <Modal
      open
      size="xl"
      title={title}
      subtitle={subtitle}
      onClose={onClose}
      footer={
        <Button type="button" onClick={onClose}>
          Close
        </Button>
      }
    >
      <FactList isShort facts={facts} />
      {notes.length > 0 && (
        <section className="tv-stack tv-stack--tight">
          <h3 className="tv-strong">Notes of the office</h3>
          {notes.map((note) => (
            <p key={note} className="tv-text-small">
              {note}
            </p>
          ))}
        </section>
      )}
      <ol className="tv-demo-steps">
        {timeline.map(({ label, at }) => (
          <li key={label}>
            <strong className="tv-strong">{label}</strong>
            <span className="tv-muted tv-text-small">{shortMoment(at)}</span>
          </li>
        ))}
      </ol>
      <ul className="tv-grid">
        {documents.map((document) => (
          <DocumentTile key={document.id} document={document} />
        ))}
      </ul>
    </Modal>
  )
}

/**
 * Draws the document as a sheet of paper from its preview data, with an image, lines of text, both
 * or neither.
 */
function DocumentTile({ document }: { document: DemoDocument }) {
  // Without `previewLines` the paper holds no text. The lines are keyed by their own words, so a
  // line may not occur twice in a document. `note` is shown as a warning below the paper.
  const { label, fileName, uploadedAt, applicantName, note, previewLines = [], previewImageUrl } = document
  return (
    <li className="tv-demo-document">
      <div className="tv-row tv-row--between">
        <strong className="tv-strong">{label}</strong>
        {documentBadge(document)}
      </div>
      <p className="tv-muted tv-text-tiny">
        {fileName} · {formatShortDate(uploadedAt)}
      </p>
      <div className="tv-demo-document__paper">
        {previewImageUrl && <img src={previewImageUrl} alt={`Portrait of ${applicantName}`} />}
        {previewLines.map((line) => (
          <p key={line}>{line}</p>
        ))}
      </div>
      {note && <p className="tv-warning-text tv-text-small">{note}</p>}
    </li>
  )
}
