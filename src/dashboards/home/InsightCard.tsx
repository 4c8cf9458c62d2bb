import { Link } from '@tanstack/react-router'
import { ChevronRight } from 'lucide-react'
import type { ReactNode } from 'react'
import type { PagePath } from '../../core/pages/adminPages.ts'
import { ADMIN_NAV_SECTIONS } from '../../core/pages/navigation.ts'
import { moduleAccentForExactPath } from '../../shell/frame/accents.ts'
import { IconChip } from '../../shell/frame/IconChip.tsx'
import { MetricValue } from './MetricValue.tsx'
import type { HomeMetric } from './metric.ts'
import { useOpenPages } from './useOpenPages.ts'
import './insight.css'

interface InsightRow {
  label: string
  metric: HomeMetric
  /** What is counted, where the label is too short to say it. */
  hint?: string
  /** Page that lists the counted records, if it differs from the card's. */
  to?: PagePath
  search?: Record<string, string>
}

interface InsightCardProps {
  title: string
  to: PagePath
  search?: Record<string, string>
  rows: readonly InsightRow[]
  /** Shows the figures side by side, for the most important cards. */
  isWide?: boolean
  /** Chart above the figures. */
  children?: ReactNode
}

const iconOf = (path: PagePath) => ADMIN_NAV_SECTIONS.flatMap(({ items }) => items).find(({ to }) => to === path)?.icon

/** Figures of one subject. Each links to the records it counts. */
export function InsightCard({ title, to, search, rows, isWide = false, children }: InsightCardProps) {
  const icon = iconOf(to)
  const openPages = useOpenPages()
  const ofUser = rows.filter(({ to: own = to }) => openPages.has(own))
  return (
    <section className={isWide ? 'tv-insight tv-insight--wide' : 'tv-insight'}>
      <h3 className="tv-insight__title">
        {icon && <IconChip icon={icon} size="xs" accent={moduleAccentForExactPath(to)} />}
        <Link to={to} search={search} className="tv-insight__link">
          <span className="tv-truncate">{title}</span>
          <ChevronRight aria-hidden="true" className="tv-insight__arrow" />
        </Link>
      </h3>
      {children}
      <ul>
        {ofUser.map(({ label, metric, hint, to: own = to, search: ownSearch = search }) => (
          <li key={label}>
            <Link to={own} search={ownSearch} title={hint} className="tv-insight__row">
              <span className="tv-truncate">{label}</span>
              <strong className="tv-insight__value">
                <MetricValue metric={metric} />
              </strong>
              <ChevronRight aria-hidden="true" className="tv-insight__arrow" />
            </Link>
          </li>
        ))}
      </ul>
    </section>
  )
}
