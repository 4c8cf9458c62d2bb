import { shortClassSectionLabel } from '../../data/classes/classSectionLabel.ts'
import type { FeeStatus } from '../../data/fees/feeDues.ts'
import { type FeeStudentRow, NONE } from '../../data/fees/feeStudents.ts'
import type { BadgeTone } from '../../shell/kit/Badge.tsx'

export const FEE_STATUS_BADGES: Record<FeeStatus, { label: string; tone: BadgeTone }> = {
  paid: { label: 'Paid', tone: 'success' },
  partial: { label: 'Partial', tone: 'warning' },
  due: { label: 'Due', tone: 'neutral' },
}

/** "Class 7-A · Roll 12" */
export const studentPlace = ({ classKey, section, rollNo, hasLeft }: FeeStudentRow) =>
  classKey === NONE
    ? 'No class'
    : `${hasLeft ? 'Has left · ' : ''}${shortClassSectionLabel(classKey, section)} · Roll ${rollNo}`
