import type { CSSProperties } from 'react'
import type { PagePath } from '../../core/pageLabels.ts'
import { nearestRoute } from '../../core/paths.ts'

export interface ModuleAccent {
  readonly primary: string
  readonly iconBackground: string
}

const accent = (primary: string, iconBackground: string): ModuleAccent => ({ primary, iconBackground })

export const MODULE_ACCENTS = {
  blue: accent('#2563EB', '#DBEAFE'),
  green: accent('#10B981', '#D1FAE5'),
  purple: accent('#8B5CF6', '#F3E8FF'),
  indigo: accent('#4F46E5', '#E0E7FF'),
  orange: accent('#F97316', '#FFEDD5'),
  red: accent('#EF4444', '#FEE2E2'),
  cyan: accent('#06B6D4', '#CFFAFE'),
  gold: accent('#EAB308', '#FEF3C7'),
  teal: accent('#14B8A6', '#CCFBF1'),
  slate: accent('#475569', '#E2E8F0'),
  navy: accent('#1E40AF', '#C7D2FE'),
  amber: accent('#D97706', '#FFFBEB'),
  sky: accent('#0EA5E9', '#E0F2FE'),
  violet: accent('#7C3AED', '#EDE9FE'),
  fuchsia: accent('#A855F7', '#FAE8FF'),
  rose: accent('#F43F5E', '#FFE4E6'),
  crimson: accent('#E11D48', '#FFE4E6'),
  scarlet: accent('#DC2626', '#FECACA'),
  deepOrange: accent('#EA580C', '#FFF7ED'),
} as const

type AccentName = keyof typeof MODULE_ACCENTS

/** Marks active navigation, whatever the accent of the page. */
const BRAND_BLUE = MODULE_ACCENTS.blue.primary

const ROUTE_ACCENTS: Readonly<Record<PagePath, AccentName>> = {
  '/': 'blue',
  '/analytics': 'indigo',
  '/students': 'navy',
  '/teachers': 'purple',
  '/photos': 'sky',
  '/parents': 'rose',
  '/accounts': 'slate',
  '/classes': 'teal',
  '/enrollments': 'green',
  '/academic-management': 'violet',
  '/subjects': 'fuchsia',
  '/timetable': 'sky',
  '/student-attendance': 'green',
  '/attendance': 'teal',
  '/teacher-attendance': 'amber',
  '/exams': 'red',
  '/marks': 'indigo',
  '/homework': 'purple',
  '/diary': 'violet',
  '/notifications': 'crimson',
  '/messages': 'indigo',
  '/announcements': 'gold',
  '/alerts': 'rose',
  '/complaints': 'scarlet',
  '/permissions': 'slate',
  '/modules': 'indigo',
  '/storage': 'cyan',
  '/settings': 'slate',
  '/profile-settings': 'indigo',
  '/transport': 'orange',
  '/leave': 'sky',
  '/fees': 'teal',
  '/admissions': 'green',
  '/careers': 'navy',
  '/institute': 'blue',
  '/templates': 'fuchsia',
  '/documents': 'cyan',
  '/calendar': 'sky',
  '/events': 'gold',
  '/reports': 'cyan',
  '/teacher-performance': 'amber',
  '/setup': 'blue',
}

const ACCENTED_PATHS = Object.keys(ROUTE_ACCENTS) as PagePath[]

function accentKeyForPath(path: string): AccentName {
  const page = nearestRoute(path, ACCENTED_PATHS)
  return page ? ROUTE_ACCENTS[page] : 'blue'
}

export function moduleAccentFor(path: string): ModuleAccent {
  return MODULE_ACCENTS[accentKeyForPath(path)]
}

/** For menu entries: a path below a route has the default accent, not that of the route. */
export function moduleAccentForExactPath(path: string): ModuleAccent {
  return Object.hasOwn(ROUTE_ACCENTS, path) ? MODULE_ACCENTS[ROUTE_ACCENTS[path as PagePath]] : MODULE_ACCENTS.blue
}

export function accentIconStyle({ primary }: ModuleAccent, active: boolean): CSSProperties {
  return { color: '#FFFFFF', background: active ? BRAND_BLUE : primary }
}

/** The tile itself is neutral: only its icon shows the accent. */
export function accentTileStyle(_accent: ModuleAccent, active: boolean): CSSProperties {
  return {
    background: 'var(--tv-card)',
    color: 'var(--tv-text)',
    borderColor: active ? BRAND_BLUE : 'var(--tv-border)',
    boxShadow: 'none',
  }
}

export function sidebarItemStyle(_accent: ModuleAccent, active: boolean): CSSProperties | undefined {
  return active ? { background: 'var(--tv-sidebar-active)', boxShadow: `inset 3px 0 0 ${BRAND_BLUE}` } : undefined
}

/** The accent as the CSS variables that everything inside reads. */
export function accentVariables({ primary, iconBackground }: ModuleAccent) {
  return { '--tv-module-accent': primary, '--tv-module-chip': iconBackground } as CSSProperties
}
