/*
 * Renders the list of open tasks that `useAttention` gathers, each row linking to the page where
 * it is handled. The hook supplies the items, the progress of the checks and a `retry` function;
 * this panel holds no state. Rows appear as soon as there are some, even while other checks run or
 * after one has failed, so list, progress hint and failure message can show together.
 */
import { Link } from '@tanstack/react-router'
import {
  Bus,
  CalendarOff,
  CircleCheck,
  ClipboardCheck,
  type LucideIcon,
  MapPin,
  Medal,
  MessageCircleWarning,
  NotebookPen,
  Siren,
  UserCheck,
  UserPlus,
} from 'lucide-react'
import { type CSSProperties, memo } from 'react'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { SkeletonBlock } from '../../shell/kit/SkeletonBlock.tsx'
import { useAttention } from './AttentionProvider.tsx'
import type { AttentionId, AttentionItem } from './attention.ts'
import './attention.css'

/**
 * Being a `Record` over `AttentionId`, this fails to compile when a new id has no look. The tone
 * becomes the end of a CSS class name in `Row`, so a new tone needs a style as well.
 */
const LOOKS: Record<AttentionId, [icon: LucideIcon, tone: 'red' | 'amber' | 'orange' | 'blue' | 'purple']> = {
  'transport-sos': [Siren, 'red'],
  'marks-review': [Medal, 'purple'],
  'diary-missing': [NotebookPen, 'orange'],
  'attendance-drafts': [ClipboardCheck, 'blue'],
  leave: [CalendarOff, 'blue'],
  complaints: [MessageCircleWarning, 'amber'],
  admissions: [UserPlus, 'amber'],
  careers: [UserCheck, 'amber'],
  'transport-stops': [MapPin, 'amber'],
  'transport-assignments': [Bus, 'amber'],
}

/** Lists what needs the user's action now. */
export function NeedsAttentionPanel() {
  const { items, total, isChecking, isForUser, kindsOfUser, retry } = useAttention()
  // Without access to any count, "All clear" would be wrong.
  if (!isForUser) return null
  // An empty list alone proves nothing: a check may still be running, or may have failed, in which
  // case `retry` is set. Only when neither holds may the panel say "All clear".
  const isClear = items.length === 0 && !isChecking && !retry
  // `kindsOfUser` goes to the stylesheet as a custom property and also sets the number of
  // placeholder rows. React's style type doesn't know custom properties, hence the cast.
  return (
    <Card className="tv-attention" style={{ '--tv-attention-most': kindsOfUser } as CSSProperties}>
      <div className="tv-home-panel__head">
        <div className="tv-home-panel__text">
          <h2 className="tv-home-panel__title">Needs Attention</h2>
          {total > 0 && <Badge tone="warning">{total}</Badge>}
          <p className="tv-home-panel__hint tv-grow tv-truncate" aria-live="polite">
            {hintOf(items.length, isChecking)}
          </p>
        </div>
      </div>
      {items.length > 0 && (
        <ul className="tv-attention__items" aria-busy={isChecking}>
          {items.map((item) => (
            <Row key={item.id} {...item} />
          ))}
        </ul>
      )}
      {items.length === 0 && isChecking && <Placeholder rows={kindsOfUser} />}
      {isClear && (
        <p role="status" className="tv-attention__clear">
          <CircleCheck aria-hidden="true" /> All clear — nothing needs attention right now.
        </p>
      )}
      {retry && (
        <p role="alert" className="tv-home-failure">
          Some items could not be checked.
          <Button type="button" size="sm" onClick={retry}>
            Try again
          </Button>
        </p>
      )}
    </Card>
  )
}

function hintOf(count: number, isChecking: boolean) {
  // Gives `false` once the checks are done with no items. The paragraph then renders empty but
  // stays mounted, so its live region can announce later changes.
  if (count === 0) return isChecking && 'Checking for items that need your action…'
  return `Items that need your action${isChecking ? ' · updating…' : ''}`
}

/** Memoised, because the counts arrive one by one and rows already shown need no re-render. */
const Row = memo(function Row({ id, label, count, to, search }: AttentionItem) {
  // `memo` compares the spread fields one by one, so a rebuilt item with equal fields still skips
  // the render, provided `search` is the same reference.
  const [Icon, tone] = LOOKS[id]
  return (
    <li>
      <Link to={to} search={search} className={`tv-attention__item tv-attention__item--${tone}`}>
        <span aria-hidden="true" className="tv-attention__icon">
          <Icon />
        </span>
        <span className="tv-grow">{label}</span>
        <strong className="tv-attention__count">{count}</strong>
        <span aria-hidden="true" className="tv-attention__arrow">
          →
        </span>
      </Link>
    </li>
  )
})

/**
 * Hidden from screen readers, since the hint already says that checks are running. Index keys are
 * fine here because the blocks have no identity or state.
 */
const Placeholder = ({ rows }: { rows: number }) => (
  <div aria-hidden="true" className="tv-attention__items">
    {Array.from({ length: rows }, (_, row) => (
      <SkeletonBlock key={row} className="tv-attention__placeholder" />
    ))}
  </div>
)
