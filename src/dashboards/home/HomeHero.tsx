/*
 * Greets the user at the top of Home and shows the day, the institute and, on wide screens, the
 * active academic year. The pending counts come from `useAttention`, so this must be rendered
 * inside `AttentionProvider`; outside it the context is null and reading it fails. The counts set
 * the colour tone at every width, but their text replaces the general line only on narrow screens.
 */
import { CalendarDays, GraduationCap, School } from 'lucide-react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useAuth } from '../../core/auth/AuthProvider.tsx'
import { counted } from '../../core/format/counted.ts'
import { dateFormat } from '../../core/format/dateFormat.ts'
import type { DateKey } from '../../core/format/dates.ts'
import { useAcademicYearsListQuery } from '../../data/academics/academicYears.ts'
import { useShownInstitute } from '../../shell/institute/useShownInstitute.ts'
import { useMediaQuery } from '../../shell/kit/useMediaQuery.ts'
import { useHour } from '../../shell/useClock.ts'
import { useAttention } from './AttentionProvider.tsx'
import { SchoolDrawing } from './SchoolDrawing.tsx'
import './hero.css'

const longDay = dateFormat({ weekday: 'long', day: 'numeric', month: 'long', year: 'numeric' })
/**
 * Leaves out the year to save room on narrow screens.
 */
const shortDay = dateFormat({ weekday: 'long', day: 'numeric', month: 'long' })

/**
 * Hours 0 to 11 are morning, 12 to 16 afternoon, and 17 onwards evening.
 */
function greetingAt(hour: number) {
  if (hour < 12) return 'Good morning'
  return hour < 17 ? 'Good afternoon' : 'Good evening'
}

/**
 * Urgency is tested first, so it hides the number of items. Otherwise a total of 1 takes "needs"
 * and 3 takes "need".
 */
function attentionLine({ total, isCritical }: { total: number; isCritical: boolean }) {
  if (isCritical) return 'Urgent items need your response'
  if (total === 0) return 'A great day to make a positive impact.'
  return `${counted(total, 'item')} ${total === 1 ? 'needs' : 'need'} attention`
}

export function HomeHero({ instituteId, today }: { instituteId: Uuid | null; today: DateKey }) {
  // `||` and not `??`, because a blank name splits into one empty string, which must also fall
  // back to 'there'.
  const firstName = useAuth().user?.name.trim().split(/\s+/)[0] || 'there'
  const greeting = greetingAt(useHour())
  const institute = useShownInstitute()
  const years = useAcademicYearsListQuery(instituteId)
  const year = years.data?.items.find(({ status }) => status === 'active')
  const attention = useAttention()
  // Same precedence as in `attentionLine`: critical first, then any pending item, then the neutral
  // tone.
  const tone = attention.isCritical ? 'critical' : attention.total > 0 ? 'attention' : 'info'
  const isNarrow = useMediaQuery('(width < 1024px)')

  // The date is built from the day key at noon local time. A bare date key would be read as
  // midnight UTC, which falls on the previous day in time zones west of it.
  return (
    <header className={`tv-home-hero tv-home-hero--${tone}`}>
      <div className="tv-home-hero__text">
        <h1 className="tv-home-hero__title">
          {greeting}, {firstName} <span aria-hidden="true">👋</span>
        </h1>
        <p className="tv-home-hero__line">
          {isNarrow ? attentionLine(attention) : 'Here’s what’s happening at your institute today.'}
        </p>
        <ul className="tv-home-hero__pills">
          <li>
            <CalendarDays aria-hidden="true" />
            <time dateTime={today}>{(isNarrow ? shortDay : longDay).format(new Date(`${today}T12:00:00`))}</time>
          </li>
          {institute && (
            <li>
              <School aria-hidden="true" />
              <span className="tv-truncate">{institute.name}</span>
            </li>
          )}
          {year && !isNarrow && (
            <li>
              <GraduationCap aria-hidden="true" />
              {year.label}
            </li>
          )}
        </ul>
      </div>
      {!isNarrow && (
        <div aria-hidden="true" className="tv-home-hero__side">
          <p>Empowering schools for a brighter tomorrow.</p>
          <SchoolDrawing />
        </div>
      )}
    </header>
  )
}
