import { shortClassSectionLabel } from '../../data/classes/classSectionLabel.ts'
import type { BatchItem } from './batch.ts'

interface PaperPreviewProps {
  item: BatchItem
  templateName: string
}

/** Preview of the document's content. The service generates the actual file. */
export function PaperPreview({ item: { student, document }, templateName }: PaperPreviewProps) {
  const { displayName, classLabel, sectionLabel, admissionNumber } = student
  return (
    <article aria-label="Preview" className="tv-paper">
      <h4 className="tv-paper__title">{templateName}</h4>
      <p>
        Student: <strong>{displayName}</strong>
      </p>
      <p>Class / section: {shortClassSectionLabel(classLabel ?? '', sectionLabel ?? '') || '—'}</p>
      <p>Admission: {admissionNumber ?? '—'}</p>
      <p className="tv-paper__foot">
        {document?.certificateNumber ?? `Draft id: ${document?.id ?? 'not created'} · Number assigned when published`}
      </p>
    </article>
  )
}
