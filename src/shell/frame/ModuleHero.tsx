import type { ReactNode } from 'react'

interface ModuleHeroProps {
  eyebrow?: string
  title: ReactNode
  subtitle?: ReactNode
  action?: ReactNode
  compact?: boolean
}

/** The heading that every module page opens with, in the colour of its module. */
export function ModuleHero({ eyebrow = 'Module', title, subtitle, action, compact = false }: ModuleHeroProps) {
  return (
    <section className={compact ? 'tv-module-hero tv-module-hero--compact' : 'tv-module-hero'}>
      <p className="tv-module-hero__eyebrow">{eyebrow}</p>
      <h1 className="tv-module-hero__title">{title}</h1>
      {subtitle && <p className="tv-module-hero__sub">{subtitle}</p>}
      {action && <div className="tv-module-hero__action">{action}</div>}
    </section>
  )
}
