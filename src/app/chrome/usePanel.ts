import { useState } from 'react'

export type Panel = 'drawer' | 'more' | 'search'

/** At most one panel lies over the page, and it goes when the page does. */
export function usePanel(path: string) {
  const [open, setOpen] = useState<{ panel: Panel; path: string } | null>(null)
  if (open && open.path !== path) setOpen(null)
  return {
    panel: open?.panel ?? null,
    openPanel: (panel: Panel) => setOpen({ panel, path }),
    closePanel: () => setOpen(null),
  }
}
