import type { CSSProperties } from 'react'
import { ADMIN_PAGES, pageOf } from '../../core/pages/adminPages.ts'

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

/** Marks active navigation, whatever the accent of the page. */
const BRAND_BLUE = MODULE_ACCENTS.blue.primary

export function moduleAccentFor(path: string): ModuleAccent {
  const page = pageOf(path)
  return page ? MODULE_ACCENTS[ADMIN_PAGES[page].accent] : MODULE_ACCENTS.blue
}

/** Returns the accent of a menu entry. A path below a route has the default accent, not that of the route. */
export const moduleAccentForExactPath = (path: string): ModuleAccent =>
  pageOf(path) === path ? moduleAccentFor(path) : MODULE_ACCENTS.blue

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

/** Returns the accent as CSS variables, for the style of an element whose content uses them. */
export function accentVariables({ primary, iconBackground }: ModuleAccent) {
  return { '--tv-module-accent': primary, '--tv-module-chip': iconBackground } as CSSProperties
}
