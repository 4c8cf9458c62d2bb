import type { IssuedCertificateListItem } from '../../data/documents/certificates.ts'
import { FormDialog } from '../../shell/form/FormDialog.tsx'
import { useForm } from '../../shell/form/useForm.ts'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import { revokeCertificate } from './certificateWrites.ts'

interface RevokeDialogProps {
  certificate: IssuedCertificateListItem
  onClose: () => void
}

/** Revoking keeps the certificate in the ledger, marked as no longer valid. */
export function RevokeDialog({ certificate, onClose }: RevokeDialogProps) {
  const { id, certificateNumber, studentName } = certificate
  const form = useForm({
    blank: { reason: 'Issued in error' },
    send: ({ reason }) => revokeCertificate(id, reason.trim() || 'Revoked'),
    changes: ['templates'],
    done: 'Certificate revoked',
    failed: 'Failed to revoke certificate',
    onClose,
  })
  return (
    <FormDialog
      form={form}
      size="sm"
      danger
      title="Revoke certificate"
      subtitle={`${certificateNumber} · ${studentName}`}
      submitLabel="Revoke"
    >
      <Field label="Reason">
        <TextInput spellCheck {...form.field('reason')} />
      </Field>
    </FormDialog>
  )
}
