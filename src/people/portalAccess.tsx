import type { ReactNode } from 'react'
import type { AccessStatus } from '../core/api/wireTypes.ts'
import { wordLabel } from '../core/format/words.ts'
import { Badge } from '../shell/kit/Badge.tsx'
import type { RowMenuProps } from '../shell/kit/lists/RowMenu.tsx'

/** Somebody who may not use the portal is marked as that first. */
export const BARRED_BADGES: Partial<Record<AccessStatus, ReactNode>> = {
  hold: <Badge tone="warning">Hold</Badge>,
  suspended: <Badge tone="danger">Suspended</Badge>,
}

/** As the records name it. */
export const ACCESS_OPTIONS = ['active', 'hold', 'suspended'].map((value) => ({ value, label: wordLabel(value) }))

/** What a row menu can make of somebody's access. */
export function accessItems(current: AccessStatus, change: (status: AccessStatus) => void): RowMenuProps['items'] {
  const isBarred = current in BARRED_BADGES
  return [
    isBarred && { label: 'Reactivate', onSelect: () => change('active') },
    !isBarred && { label: 'Hold', onSelect: () => change('hold') },
    current !== 'suspended' && { label: 'Suspend', onSelect: () => change('suspended') },
  ]
}
