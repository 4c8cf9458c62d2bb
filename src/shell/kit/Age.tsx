import type { IsoTime } from '../../core/api/wireTypes.ts'
import { formatShortDate } from '../../core/format/dates.ts'
import { usePrinting } from './usePrinting.ts'

interface AgeProps {
  /** Missing if the label is no age, such as "—". */
  time: IsoTime | null | undefined
  /** How long ago it was, such as "yesterday". */
  label: string
}

/** How long ago something happened. Paper shows the date instead, because an age is wrong the next day. */
export function Age({ time, label }: AgeProps) {
  return usePrinting() && time ? formatShortDate(time) : label
}
