import { type MouseEvent, useId, useState } from 'react'
import { opensPanel } from '../panels/floating.ts'

/** A filters menu and whatever buttons open it: a page may have one more among its actions. */
export function useFiltersMenu() {
  const id = useId()
  const [openedBy, setOpenedBy] = useState<'pointer' | 'keyboard' | null>(null)
  return {
    id,
    openedBy,
    close: () => setOpenedBy(null),
    /** For each of the buttons. */
    button: {
      'aria-haspopup': 'menu',
      ...opensPanel(id, openedBy !== null),
      // A press by keyboard has no click count.
      onClick: (event: MouseEvent) => setOpenedBy(openedBy ? null : event.detail === 0 ? 'keyboard' : 'pointer'),
    },
  } as const
}

export type FiltersMenu = ReturnType<typeof useFiltersMenu>
