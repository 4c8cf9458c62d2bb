import { RefreshCw } from 'lucide-react'
import { useState } from 'react'
import { Button } from '../shell/kit/Button.tsx'

/** Busy only for whoever pressed it: what is read again by itself would make it flicker. */
export function RefreshButton({ onRefresh }: { onRefresh: () => Promise<unknown> }) {
  const [busy, setBusy] = useState(false)

  async function refresh() {
    setBusy(true)
    await onRefresh()
    setBusy(false)
  }

  return (
    <Button type="button" variant="outline" loading={busy} onClick={() => void refresh()}>
      {!busy && <RefreshCw aria-hidden="true" />} Refresh
    </Button>
  )
}
