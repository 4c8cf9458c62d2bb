import { useQueryClient } from '@tanstack/react-query'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { formatShortDate } from '../../core/format/dates.ts'
import { type GeneratedDocumentItem, publishedDocumentsQuery } from '../../data/documents/documents.ts'
import { showRow } from '../../data/showRow.ts'
import { Form } from '../../shell/form/Form.tsx'
import { useForm } from '../../shell/form/useForm.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { FactList } from '../../shell/kit/FactList.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import { Modal } from '../../shell/kit/panels/Modal.tsx'
import { takeFocus } from '../../shell/kit/panels/takeFocus.ts'
import { DownloadPaperButton } from './DownloadPaperButton.tsx'
import { republishGeneratedDocument } from './paperWrites.ts'

interface PublishedDocumentDialogProps {
  /** Null if the document cannot be changed. */
  instituteId: Uuid | null
  document: GeneratedDocumentItem
  onClose: () => void
}

export function PublishedDocumentDialog({ instituteId, document, onClose }: PublishedDocumentDialogProps) {
  const { id, recipientName, templateName, certificateNumber, publishedAt } = document
  const cache = useQueryClient()
  const form = useForm({
    blank: { title: templateName },
    send: async (values) => {
      const { title, publishedAt } = await republishGeneratedDocument(id, values.title.trim() || templateName)
      showRow(cache, publishedDocumentsQuery(instituteId), id, { templateName: title, publishedAt })
      return title
    },
    changes: ['documents'],
    done: 'Document republished',
    failed: 'Republish failed',
    onClose,
    // After republishing, the dialog stays open with the new date. If the request waits in the offline queue, close the
    // dialog, so that the user does not send the request twice.
    onSaved: (title) => title === null && onClose(),
  })

  return (
    <Modal
      open
      size="md"
      title="Published document"
      onClose={() => form.leave()}
      footer={
        <>
          {/* Focus the download button, which most users need. In the title field, Enter would republish and notify
              the family again. */}
          <DownloadPaperButton ref={takeFocus} documentId={id} />
          <Button type="submit" form={form.id} variant="primary" loading={form.busy} disabled={!instituteId}>
            Republish
          </Button>
        </>
      }
    >
      <FactList
        facts={[
          ['Student', recipientName],
          ['Template', templateName],
          ['Number', certificateNumber],
          ['Published', formatShortDate(publishedAt)],
        ]}
      />
      <Form form={form} className="tv-stack">
        <Field label="Title">
          <TextInput {...form.field('title')} disabled={!instituteId || form.busy} maxLength={200} />
        </Field>
        <p className="tv-text-small tv-muted">
          Republish regenerates the PDF and notifies student/parent accounts again. The document number is preserved.
        </p>
      </Form>
    </Modal>
  )
}
