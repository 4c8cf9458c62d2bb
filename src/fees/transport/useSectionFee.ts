import { sendEach } from '../../core/api/sendEach.ts'
import { useForm } from '../../shell/form/useForm.ts'
import { useWrite } from '../../shell/writes/useWrite.ts'
import type { FeeViewProps } from '../feeView.tsx'
import { deleteFeeConcession, upsertFeeConcession } from '../feeWrites.ts'
import { type SectionFee, transportOf } from './sectionFees.ts'

/** The form for one transport fee for a whole section, stored as a concession of each student. */
export function useSectionFee({ planId, snapshot }: FeeViewProps, fee: SectionFee | null) {
  const place = fee ? `${fee.classKey} · Section ${fee.section}` : ''
  const clearing = useWrite('fees')

  async function send({ amount, note }: { amount: number | null; note: string }) {
    const transport = transportOf(snapshot)
    if (!fee) throw new Error('Select a section')
    if (!transport) throw new Error('Create a transport class default first')
    const concession = {
      feePlanId: planId,
      feeComponentId: transport.id,
      amount: amount ?? 0,
      note: note.trim() || `Section ${fee.section}`,
    }
    await sendEach('students', fee.students, ({ id }) => upsertFeeConcession({ ...concession, studentId: id }))
  }

  const form = useForm({
    // `blank` instead of `record`, so that the same amount can be saved again for students who do not have it yet.
    blank: { amount: fee && fee.amount, note: fee?.note ?? '' },
    rules: ({ amount }) => ({ amount: amount === null && 'Enter an amount, or 0' }),
    send,
    changes: ['fees'],
    done: `Transport fee saved for ${place}`,
    failed: 'Failed to save transport fees',
    refreshAfterFailure: true,
  })

  const clear = () =>
    clearing.write(() => sendEach('students', fee?.overrides ?? [], (each) => deleteFeeConcession(each)), {
      done: `Cleared negotiated fee for ${place}`,
      failed: 'Failed to clear transport fees',
      refreshAfterFailure: true,
    })

  return { form, busy: form.busy || clearing.busy, clear: () => form.leave(() => void clear()) }
}
