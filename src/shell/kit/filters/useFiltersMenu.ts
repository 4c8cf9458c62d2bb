import { type MouseEvent, useId, useState } from 'react'
import { opensPanel } from '../panels/floating.ts'

/** The state of a filters menu. Several buttons can open it, such as one among the page's actions. */
export function useFiltersMenu() {
  const id = useId()
  const [openedBy, setOpenedBy] = useState<'pointer' | 'keyboard' | null>(null)
  return {
    id,
    openedBy,
    close: () => setOpenedBy(null),
    /** Props for each button that opens the menu. */
    button: {
      'aria-haspopup': 'menu',
      ...opensPanel(id, openedBy !== null),
      // A click by keyboard has `detail` 0.
      onClick: (event: MouseEvent) => setOpenedBy(openedBy ? null : event.detail === 0 ? 'keyboard' : 'pointer'),
    },
  } as const
}

export type FiltersMenu = ReturnType<typeof useFiltersMenu>
