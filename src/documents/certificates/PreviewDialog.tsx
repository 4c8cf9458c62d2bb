import { type ReactNode, useState } from 'react'
import { counted } from '../../core/format/counted.ts'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { Modal } from '../../shell/kit/panels/Modal.tsx'
import { LoadingPlaceholder } from '../../shell/loading/LoadingPlaceholder.tsx'
import { useToast } from '../../shell/toast/useToast.ts'
import { TaskButton } from '../../shell/writes/TaskButton.tsx'
import { CertificateBody } from './CertificatePages.tsx'
import type { CertificateTemplate } from './catalogue.ts'
import { exportPrintableCertificates, type IssueRow } from './issue.ts'
import { useDrawing } from './useDrawing.ts'

interface PreviewDialogProps {
  template: CertificateTemplate
  rows: readonly IssueRow[]
  busy: boolean
  isIssued: boolean
  issueButton: ReactNode
  onClose: () => void
}

/** Previews certificates before or after issuing. Numbers are assigned only when issuing. */
export function PreviewDialog({ template, rows, busy, isIssued, issueButton, onClose }: PreviewDialogProps) {
  const toast = useToast()
  const [wantedId, setWantedId] = useState<string>()
  const shown = rows.find(({ studentId }) => studentId === wantedId) ?? rows[0]!
  const page = useDrawing(template, shown)

  async function save(saved: readonly IssueRow[]) {
    const filename = await exportPrintableCertificates(template, saved, { isPreview: !isIssued })
    const text = `Saved ${filename} · ${counted(saved.length, 'certificate')} · Print → Save as PDF`
    toast(isIssued ? text : `${text}. Marked "Preview". To get valid certificates, press Issue.`, 'success')
  }

  return (
    <Modal
      open
      size="xl"
      title="Certificate preview"
      subtitle={`${template.name} · v${template.version} · filled copy · original template is not changed`}
      onClose={onClose}
      footer={
        <>
          <TaskButton disabled={busy} run={() => save([shown])} failed="Could not build print preview">
            Save this as PDF
          </TaskButton>
          <TaskButton disabled={busy} run={() => save(rows)} failed="Could not build print preview">
            Save all as PDF
          </TaskButton>
          {issueButton}
        </>
      }
    >
      {rows.length > 1 && (
        <Field label="Preview student">
          <Select value={shown.studentId} onChange={({ target }) => setWantedId(String(target.value))}>
            {rows.map(({ studentId, studentName, admissionNumber }) => (
              <option key={studentId} value={studentId}>
                {[studentName, admissionNumber].filter(Boolean).join(' · ')}
              </option>
            ))}
          </Select>
        </Field>
      )}
      {page ? (
        <div className="tv-cert-preview">
          {!page.slides && (
            <p className="tv-muted tv-text-small">
              Layout preview is unavailable for this file · values below are applied on issue
            </p>
          )}
          <CertificateBody {...page} isPreview={!isIssued} />
        </div>
      ) : (
        <LoadingPlaceholder label="Building preview from the Korvo template…" />
      )}
    </Modal>
  )
}
