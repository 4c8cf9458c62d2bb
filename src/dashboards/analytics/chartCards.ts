import { counted } from '../../core/format/counted.ts'

/** What every card of the charts section is told. */
export interface ChartCardProps {
  title: string
  hint: string
  /** Why there is nothing to draw. */
  empty: string | false
  /** Takes two thirds of a wide screen, or one. */
  className?: 'tv-analytics-charts__wide' | 'tv-analytics-charts__narrow'
  /** A figure in words, where the number alone says too little. */
  valueText?: (value: number) => string
}

export const percentText = (value: number) => `${value}%`
export const countOf = (thing: string) => (value: number) => counted(value, thing)
