import type { LucideIcon } from 'lucide-react'
import { accentIconStyle, type ModuleAccent } from './accents.ts'

type IconChipVariant = 'brand' | 'soft' | 'disabled' | 'danger' | 'module'
type IconChipSize = 'xs' | 'sm' | 'md' | 'lg'

const ICON_CHIP_SIZE_CLASSES: Record<IconChipSize, string> = {
  xs: 'tv-icon-chip--xs',
  sm: 'tv-icon-chip--sm',
  md: 'tv-icon-chip--md',
  lg: 'tv-icon-chip--lg',
}

const ICON_CHIP_VARIANT_CLASSES: Record<IconChipVariant, string> = {
  brand: '',
  soft: 'tv-icon-chip--soft',
  disabled: 'tv-icon-chip--disabled',
  danger: 'tv-icon-chip--danger',
  module: 'tv-icon-chip--module',
}

function variantClass(variant: IconChipVariant, active: boolean, accented: boolean) {
  if (accented) return ICON_CHIP_VARIANT_CLASSES.module
  if (variant === 'brand' && active) return 'tv-icon-chip--active'
  return ICON_CHIP_VARIANT_CLASSES[variant]
}

interface IconChipProps {
  icon: LucideIcon
  size?: IconChipSize
  variant?: IconChipVariant
  active?: boolean
  accent?: ModuleAccent
  className?: string
}

/** A small coloured square that holds an icon. Decoration only: the name stands beside it. */
export function IconChip({
  icon: Icon,
  size = 'md',
  variant = 'brand',
  active = false,
  accent,
  className,
}: IconChipProps) {
  const classes = [
    'tv-icon-chip',
    ICON_CHIP_SIZE_CLASSES[size],
    variantClass(variant, active, Boolean(accent)),
    className,
  ]
  return (
    <span aria-hidden className={classes.filter(Boolean).join(' ')} style={accent && accentIconStyle(accent, active)}>
      <Icon strokeWidth={active ? 2.4 : 2} />
    </span>
  )
}
