import { Check, Copy } from 'lucide-react'
import { useEffect, useState } from 'react'
import type { InstituteRegistration } from '../../core/auth/registration.ts'
import { formatShortDate } from '../../core/format/dates.ts'
import { IconButton } from '../../shell/kit/IconButton.tsx'

export function ApplicationFacts({ registration }: { registration: InstituteRegistration | null }) {
  return (
    <dl className="tv-pending__facts">
      <div className="tv-pending__fact">
        <dt>Application ID</dt>
        <dd className="tv-row tv-row--nowrap">
          <span className="tv-mono tv-grow">{registration?.id ?? '—'}</span>
          {registration && <CopyButton label="Copy Application ID" text={registration.id} />}
        </dd>
      </div>
      <div className="tv-pending__fact">
        <dt>Registration Date</dt>
        <dd>{formatShortDate(registration?.createdAt)}</dd>
      </div>
    </dl>
  )
}

const COPIED_MS = 2000

function CopyButton({ label, text }: { label: string; text: string }) {
  const [copied, setCopied] = useState(false)
  useEffect(() => {
    if (!copied) return
    const timer = setTimeout(() => setCopied(false), COPIED_MS)
    return () => clearTimeout(timer)
  }, [copied])

  const copy = async () => {
    try {
      await navigator.clipboard.writeText(text)
      setCopied(true)
    } catch {
      // The browser denied clipboard access. The text can still be selected.
    }
  }
  return (
    <IconButton size="sm" label={label} onClick={() => void copy()}>
      {copied ? <Check /> : <Copy />}
    </IconButton>
  )
}
