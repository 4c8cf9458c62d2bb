import type { LucideIcon } from 'lucide-react'
import { IconChip } from '../../shell/frame/IconChip.tsx'

interface SignupSectionHeaderProps {
  icon: LucideIcon
  title: string
  subtitle?: string
}

export function SignupSectionHeader({ icon, title, subtitle }: SignupSectionHeaderProps) {
  return (
    <header className="tv-signup__section">
      <IconChip icon={icon} size="sm" />
      <div>
        <h2 className="tv-signup__section-title">{title}</h2>
        {subtitle && <p className="tv-muted tv-text-small">{subtitle}</p>}
      </div>
    </header>
  )
}
