import { useEffect, useState } from 'react'

/** How long a message must be shown until screen readers have certainly noticed it. */
const NOTICED_MS = 500

const noticed = new WeakSet<object>()

/**
 * Returns the attributes with which screen readers read a message aloud. When a dialog opens or closes, the message moves
 * to another live region, and must not be read again there.
 */
export function useReadOnce(message: object, role: 'alert' | 'status') {
  const [isNew] = useState(() => !noticed.has(message))
  useEffect(() => {
    // A message about a saved form often moves at once, because the form closes. It is then read only at its new place.
    const timer = setTimeout(() => noticed.add(message), NOTICED_MS)
    return () => clearTimeout(timer)
  }, [message])
  return isNew ? { role } : ({ 'aria-live': 'off' } as const)
}
