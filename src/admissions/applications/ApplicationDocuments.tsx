import { useQueryClient } from '@tanstack/react-query'
import { FileText } from 'lucide-react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { wordLabel } from '../../core/format/words.ts'
import {
  type AdmissionDocumentItem,
  admissionDocumentsQuery,
  getAdmissionDocumentSignedUrl,
  useAdmissionDocumentsQuery,
} from '../../data/admissions/admissions.ts'
import { showRow } from '../../data/showRow.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { ListPanel } from '../../shell/kit/lists/ListPanel.tsx'
import { useListRows } from '../../shell/kit/lists/listRows.ts'
import { openFile } from '../../shell/links/openInNewWindow.ts'
import { TaskButton } from '../../shell/writes/TaskButton.tsx'
import { useWrite } from '../../shell/writes/useWrite.ts'
import { documentBadge } from './admissionWords.tsx'
import { updateAdmissionDocument } from './applicationWrites.ts'

interface ApplicationDocumentsProps {
  instituteId: Uuid | null
  applicationId: Uuid
  mayReview: boolean
}

export function ApplicationDocuments({ instituteId, applicationId, mayReview }: ApplicationDocumentsProps) {
  const documents = useListRows(useAdmissionDocumentsQuery(instituteId, applicationId))
  return (
    <section aria-label="Admission documents">
      <h3 className="tv-strong">Admission documents</h3>
      <ListPanel
        list={documents}
        things="documents"
        texts={{ loading: 'Loading documents…' }}
        empty={{ icon: <FileText />, title: 'No documents uploaded yet.' }}
      >
        {(rows) => (
          <ul>
            {rows.map((document) => (
              <li key={document.id} className="tv-application-document">
                <DocumentLine
                  document={document}
                  documentsQuery={admissionDocumentsQuery(instituteId, applicationId)}
                  mayReview={mayReview}
                />
              </li>
            ))}
          </ul>
        )}
      </ListPanel>
    </section>
  )
}

const REVIEWS = [
  { label: 'Verify', status: 'verified', note: undefined },
  { label: 'Resubmit', status: 'resubmission_required', note: 'Please re-upload.' },
  { label: 'Reject', status: 'rejected', note: 'Rejected by admin.' },
] as const

interface DocumentLineProps {
  document: AdmissionDocumentItem
  documentsQuery: ReturnType<typeof admissionDocumentsQuery>
  mayReview: boolean
}

/** Each document saves on its own, so that the user can go on with the next one. */
function DocumentLine({ document, documentsQuery, mayReview }: DocumentLineProps) {
  const { id, label, fileName, status, note } = document
  const cache = useQueryClient()
  const { busy, write } = useWrite('admissions')

  const preview = () => openFile(async () => (await getAdmissionDocumentSignedUrl(id)).signedUrl)

  function review({ status: next, note: reason }: (typeof REVIEWS)[number]) {
    const send = async () => {
      await updateAdmissionDocument(id, { status: next, note: reason })
      showRow(cache, documentsQuery, id, { status: next, note: reason ?? null })
    }
    void write(send, { done: `${label} · ${next.replaceAll('_', ' ')}`, failed: 'Failed to update document' })
  }

  return (
    <>
      <div className="tv-row tv-row--between tv-row--nowrap tv-row--top">
        <div className="tv-grow">
          <p className="tv-strong">{label}</p>
          <p className="tv-text-small tv-muted tv-truncate">{fileName || 'No file'}</p>
          {note && <p className="tv-text-small tv-danger-text">{note}</p>}
        </div>
        {documentBadge(document)}
      </div>
      <div className="tv-row" role="group" aria-label={wordLabel(label)}>
        {status !== 'not_uploaded' && (
          <TaskButton size="sm" variant="outline" run={preview} failed="Preview unavailable">
            Preview
          </TaskButton>
        )}
        {mayReview &&
          REVIEWS.map((each) => (
            <Button
              key={each.label}
              type="button"
              size="sm"
              // Disabled instead of hidden, so that a second click does not hit another button.
              disabled={busy || each.status === status}
              variant={each.status === 'rejected' ? 'danger' : 'default'}
              onClick={() => review(each)}
            >
              {each.label}
            </Button>
          ))}
      </div>
    </>
  )
}
