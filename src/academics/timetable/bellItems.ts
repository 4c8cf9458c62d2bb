import type { BellItem } from './bellSchedule.ts'
import { countPeriods } from './bellSchedule.ts'
import { addMinutes, minutesBetween } from './clock.ts'

const newId = (prefix: string) => `${prefix}-${Math.random().toString(36).slice(2, 8).padEnd(6, '0')}`

function append(items: readonly BellItem[], item: Omit<BellItem, 'start' | 'end'>, minutes: number): BellItem[] {
  const start = items.at(-1)?.end ?? '08:00'
  return [...items, { ...item, start, end: addMinutes(start, minutes) }]
}

export const appendPeriod = (items: readonly BellItem[], minutes: number) =>
  append(items, { id: newId('P'), kind: 'period', label: `P${countPeriods(items) + 1}` }, minutes)

export const appendBreak = (items: readonly BellItem[], label = 'Break', minutes = 15) =>
  append(items, { id: newId('BRK'), kind: 'break', label }, minutes)

export const updateBellItem = (items: readonly BellItem[], id: string, changes: Partial<BellItem>) =>
  items.map((item) => (item.id === id ? { ...item, ...changes } : item))

export const removeBellItem = (items: readonly BellItem[], id: string) => items.filter((item) => item.id !== id)

/** Moves an item up (-1) or down (1) together with its times. */
export function moveBellItem(items: readonly BellItem[], id: string, delta: number): BellItem[] {
  const from = items.findIndex((item) => item.id === id)
  const item = items[from]
  const to = from + delta
  if (!item || to < 0 || to >= items.length) return [...items]
  return items.toSpliced(from, 1).toSpliced(to, 0, item)
}

interface ScheduleIssue {
  severity: 'error' | 'warning'
  message: string
}

export function validateBellItems(items: readonly BellItem[]): ScheduleIssue[] {
  if (items.length === 0) return [{ severity: 'error', message: 'Add at least one teaching period.' }]
  const issues: ScheduleIssue[] = []
  const report = (severity: ScheduleIssue['severity'], message: string) => issues.push({ severity, message })
  const nameOf = ({ label, id }: BellItem) => label || id

  if (countPeriods(items) === 0) report('error', 'Schedule needs at least one teaching period.')
  for (const [position, item] of items.entries()) {
    if (minutesBetween(item.start, item.end) <= 0)
      report('error', `${nameOf(item)}: end time must be after start time.`)
    const previous = items[position - 1]
    if (!previous) continue
    const gap = minutesBetween(previous.end, item.start)
    if (gap < 0) report('error', `${nameOf(item)} overlaps ${nameOf(previous)}.`)
    if (gap > 0) report('warning', `Gap between ${nameOf(previous)} and ${nameOf(item)}.`)
  }
  return issues
}
