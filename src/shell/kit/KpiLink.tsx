import { createLink } from '@tanstack/react-router'
import type { ComponentProps } from 'react'
import { KpiCard, type KpiCardProps } from './KpiCard.tsx'

interface KpiAnchorProps
  extends Omit<ComponentProps<'a'>, 'children'>,
    Pick<KpiCardProps, 'label' | 'value' | 'tone' | 'delta' | 'footer' | 'icon'> {}

function KpiAnchor({ label, value, tone, delta, footer, icon, className = '', ...rest }: KpiAnchorProps) {
  return (
    <a {...rest} className={`tv-kpi-link ${className}`}>
      <KpiCard label={label} value={value} tone={tone} delta={delta} footer={footer} icon={icon} />
    </a>
  )
}

/** A figure that links to the records it counts. */
export const KpiLink = createLink(KpiAnchor)
