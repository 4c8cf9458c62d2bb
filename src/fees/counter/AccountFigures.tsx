import { classSectionLabel } from '../../core/format/classSectionLabel.ts'
import { formatInr } from '../../core/format/money.ts'
import { wordLabel } from '../../core/format/words.ts'
import { type FeeStudentRow, NONE } from '../../data/fees/feeStudents.ts'
import type { StudentFeeAccountDto } from '../../data/fees/fees.ts'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { KpiCard } from '../../shell/kit/KpiCard.tsx'
import { KpiGrid } from '../../shell/kit/KpiGrid.tsx'
import { FEE_STATUS_BADGES } from './counterWords.ts'
import { FeeStatusBadge } from './FeeStatusBadge.tsx'

interface AccountFiguresProps {
  student: FeeStudentRow
  account: StudentFeeAccountDto
}

/**
 * Focuses the account of the selected student and scrolls to it, because it may be above the clicked row, or behind a
 * phone's keyboard. Does nothing if the user is already typing the next name.
 */
function focusAccount(card: HTMLElement | null) {
  const from = document.activeElement
  const isTyping = from instanceof HTMLInputElement && from.value !== ''
  if (!card || isTyping || !from?.matches('input, h1, [tabindex="0"]')) return
  card.focus({ preventScroll: true })
  const reachesBelow = card.getBoundingClientRect().bottom > window.innerHeight * 0.85
  card.scrollIntoView({ block: reachesBelow ? 'start' : 'nearest' })
}

export function AccountFigures({ student, account }: AccountFiguresProps) {
  const { name, classKey, section, rollNo, admissionNumber, hasLeft } = student
  const place = [
    ...(classKey === NONE ? ['No class'] : [classSectionLabel(classKey, section), `Roll ${rollNo}`]),
    admissionNumber,
    hasLeft && 'has left',
  ]
  return (
    <Card ref={focusAccount} tabIndex={-1} aria-label={name} className="tv-counter-account">
      <CardHeader
        title={
          <span className="tv-row">
            {name} <FeeStatusBadge status={account.status} />
          </span>
        }
        hint={place.filter(Boolean).join(' · ')}
      />
      <CardBody>
        <KpiGrid>
          <KpiCard label="Billed" value={formatInr(account.billedAmount)} />
          <KpiCard label="Paid" value={formatInr(account.paidAmount)} />
          <KpiCard label="Due" value={formatInr(account.dueAmount)} />
          <KpiCard label="Status" value={FEE_STATUS_BADGES[account.status]?.label ?? wordLabel(account.status)} />
        </KpiGrid>
      </CardBody>
    </Card>
  )
}
