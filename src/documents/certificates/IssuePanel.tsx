import { useQueryClient } from '@tanstack/react-query'
import { useState } from 'react'
import { followChange } from '../../core/api/changesUnderWay.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { counted } from '../../core/format/counted.ts'
import { refreshChanged } from '../../core/query/invalidate.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { ConfirmDialog } from '../../shell/kit/panels/ConfirmDialog.tsx'
import { endDoubleClick } from '../../shell/kit/panels/doubleClick.ts'
import { useToast } from '../../shell/toast/useToast.ts'
import { useWrite } from '../../shell/writes/useWrite.ts'
import { WriteButton } from '../../shell/writes/WriteButton.tsx'
import type { CertificateTemplate } from './catalogue.ts'
import { isReadyToIssue } from './fieldRows.ts'
import { type IssueResult, type IssueRow, issueCertificates } from './issue.ts'
import { syncIssuedCertificatesToLedger } from './ledger.ts'
import type { IssuedCertificateRecord } from './numbering.ts'
import { PreviewDialog } from './PreviewDialog.tsx'
import type { useIssueRows } from './useIssueRows.ts'

interface IssuePanelProps {
  instituteId: Uuid
  template: CertificateTemplate
  categoryName: string
  rows: readonly IssueRow[]
  taken: ReturnType<typeof useIssueRows>['taken']
  /** How many of these exact certificates have already been issued. */
  issuedCount: number
  onIssued: (issued: readonly IssuedCertificateRecord[]) => void
}

/** "CERT/2026/000011–CERT/2026/000015" */
function numbersOf(records: readonly IssuedCertificateRecord[]) {
  const [first, last] = [records[0]?.certificateNumber, records.at(-1)?.certificateNumber]
  return first === last ? first : `${first}–${last}`
}

function issuedText({ filename, kind, issued }: IssueResult) {
  const next = kind === 'html' ? 'open the HTML file, then Print → Save as PDF' : 'original Korvo template is unchanged'
  return `Issued ${counted(issued.length, 'certificate')} · ${numbersOf(issued) ?? filename} · ${next}`
}

export function IssuePanel(props: IssuePanelProps) {
  const { instituteId, template, categoryName, rows, taken, issuedCount, onIssued } = props
  const [isPreviewing, setIsPreviewing] = useState(false)
  const [isAskedAgain, setIsAskedAgain] = useState(false)
  const { busy, write } = useWrite()
  const note = useLedgerNote(instituteId)
  const blocked = rows.filter(({ fields }) => !isReadyToIssue(fields)).length
  const isAllIssued = issuedCount === rows.length

  async function issue() {
    async function send() {
      const result = await issueCertificates({
        template,
        categoryName,
        rows,
        instituteId,
        taken,
        onSaved: (issued) => void followChange(note(issued)),
      })
      // A late second click would issue every certificate again.
      endDoubleClick()
      onIssued(result.issued)
      return result
    }
    await write(send, { done: issuedText, failed: 'Could not issue certificates' })
  }

  const issueButton = (
    <WriteButton
      variant="primary"
      disabled={blocked > 0}
      loading={busy}
      onClick={issuedCount > 0 ? () => setIsAskedAgain(true) : issue}
    >
      {busy ? 'Issuing…' : 'Issue'}
    </WriteButton>
  )
  return (
    <>
      {blocked === 0 && (
        <p className="tv-muted tv-text-small">
          Preview uses the selected Korvo template with mapped values and this institute's next certificate numbers.
          Issue assigns those numbers permanently to the issued records.
        </p>
      )}
      <div className="tv-cert-issue">
        {blocked > 0 && (
          <p className="tv-danger-text tv-text-small">
            Complete all required fields before issuing ({counted(blocked, 'student')} blocked).
          </p>
        )}
        <div className="tv-btn-group">
          <Button type="button" onClick={() => setIsPreviewing(true)}>
            Preview
          </Button>
          {issueButton}
        </div>
      </div>
      {isPreviewing && (
        <PreviewDialog
          template={template}
          rows={rows}
          busy={busy}
          isIssued={isAllIssued}
          issueButton={issueButton}
          onClose={() => setIsPreviewing(false)}
        />
      )}
      {isAskedAgain && (
        <ConfirmDialog
          danger
          title={`Issue ${counted(issuedCount, 'certificate')} again?`}
          confirmLabel="Issue again"
          onConfirm={() => {
            setIsAskedAgain(false)
            void issue()
          }}
          onClose={() => setIsAskedAgain(false)}
        >
          {isAllIssued
            ? 'You have just issued this. If you issue it again, each student will have two valid certificates with different numbers.'
            : `You have just issued ${issuedCount} of these ${rows.length} certificates. If you go on, those students will have two valid certificates. To issue only the others, cancel and untick them.`}
        </ConfirmDialog>
      )}
    </>
  )
}

/**
 * Records certificates in the service's ledger in the background after saving them. Conflicts are reported, because
 * those certificates must be destroyed.
 */
function useLedgerNote(instituteId: Uuid) {
  const cache = useQueryClient()
  const toast = useToast()
  return async (issued: readonly IssuedCertificateRecord[]) => {
    const { taken, refused } = await syncIssuedCertificatesToLedger(instituteId, issued)
    void refreshChanged(cache, { instituteId, changes: ['templates', 'documents'] })
    const tell = (what: string, certificates: readonly IssuedCertificateRecord[]) => {
      const names = certificates.map(({ studentName, certificateNumber }) => `${studentName} (${certificateNumber})`)
      if (names.length > 0)
        toast(`${what} Destroy these certificates and issue them again: ${names.join(', ')}`, 'error')
    }
    tell('A colleague has just used the same numbers.', taken)
    tell('Some certificates could not be recorded, so no one can verify them.', refused)
  }
}
