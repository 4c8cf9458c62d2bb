import type { LucideIcon } from 'lucide-react'
import type { ReactNode } from 'react'

interface BannerProps {
  tone: 'danger' | 'success'
  icon: LucideIcon
  title: string
  text: string
  action?: ReactNode
}

export function Banner({ tone, icon: Icon, title, text, action }: BannerProps) {
  return (
    <div role={tone === 'danger' ? 'alert' : 'status'} className={`tv-banner tv-banner--${tone}`}>
      <Icon aria-hidden />
      <div className="tv-grow">
        <p className="tv-banner__title">{title}</p>
        <p>{text}</p>
      </div>
      {action}
    </div>
  )
}
