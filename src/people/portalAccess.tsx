import type { ReactNode } from 'react'
import type { AccessStatus } from '../core/api/wireTypes.ts'
import { wordLabel } from '../core/format/words.ts'
import { Badge } from '../shell/kit/Badge.tsx'
import type { RowMenuProps } from '../shell/kit/lists/RowMenu.tsx'

/** Badges for people whose portal access is blocked. They replace the usual status badge. */
export const BARRED_BADGES: Partial<Record<AccessStatus, ReactNode>> = {
  hold: <Badge tone="warning">Hold</Badge>,
  suspended: <Badge tone="danger">Suspended</Badge>,
}

/** The choices for a person's portal access, named by status ("Hold") and not by verb as in the row menu. */
export const ACCESS_OPTIONS = ['active', 'hold', 'suspended'].map((value) => ({ value, label: wordLabel(value) }))

/** Row menu items that change a person's portal access. */
export function accessItems(current: AccessStatus, change: (status: AccessStatus) => void): RowMenuProps['items'] {
  const isBarred = current in BARRED_BADGES
  return [
    isBarred && { label: 'Reactivate', onSelect: () => change('active') },
    !isBarred && { label: 'Hold', onSelect: () => change('hold') },
    current !== 'suspended' && { label: 'Suspend', onSelect: () => change('suspended') },
  ]
}
