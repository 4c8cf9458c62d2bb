import { counted } from '../../core/format/counted.ts'

/** Props shared by all chart cards. */
export interface ChartCardProps {
  title: string
  hint: string
  /** Message shown instead of the chart, or false if there is data to draw. */
  empty: string | false
  /** Width on wide screens: two thirds or one third. */
  className?: 'tv-analytics-charts__wide' | 'tv-analytics-charts__narrow'
  /** Formats a value, for example with its unit. */
  valueText?: (value: number) => string
}

export const percentText = (value: number) => `${value}%`
export const countOf = (thing: string) => (value: number) => counted(value, thing)
