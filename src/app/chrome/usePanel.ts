import { useRouter } from '@tanstack/react-router'
import { useEffect, useState } from 'react'

type Panel = 'drawer' | 'more' | 'search'

/**
 * Returns which panel is open, and functions to open and close panels. At most one panel is open, and it closes when
 * the page changes.
 */
export function usePanel() {
  const router = useRouter()
  const [panel, openPanel] = useState<Panel | null>(null)
  useEffect(() => router.subscribe('onBeforeNavigate', ({ pathChanged }) => pathChanged && openPanel(null)), [router])
  return { panel, openPanel, closePanel: () => openPanel(null) }
}
