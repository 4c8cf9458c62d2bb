import { isWithinRoute, nearestRoute } from '../../core/pages/paths.ts'
import type { NavDirection } from './direction.ts'

/** The routes of one navigation section, in order. On phones they lie side by side, and a swipe moves along them. */
export type ModuleRow = readonly string[]

/** Settings lie before the first module of every row. */
const SETTINGS_PATH = '/settings'

/** Index of the path's module in the row, or -1. */
export function moduleIndex(path: string, row: ModuleRow) {
  const module = nearestRoute(path, row)
  return module === undefined ? -1 : row.indexOf(module)
}

/**
 * Returns the path of the next (1) or previous (-1) module in the row. Null if there is none, or if `path` is not in
 * the row.
 */
export function adjacentModulePath(path: string, row: ModuleRow, step: 1 | -1) {
  const index = moduleIndex(path, row)
  return index === -1 ? null : (row[index + step] ?? null)
}

/** Returns the direction in which the next page slides in, or "none" if it belongs to the same module. */
export function navigationDirection(from: string, to: string, row: ModuleRow): NavDirection {
  if (from === to) return 'none'
  if (row.length < 2) return 'forward'

  const fromIndex = moduleIndex(from, row)
  const toIndex = moduleIndex(to, row)
  if (fromIndex === 0 && isWithinRoute(to, SETTINGS_PATH)) return 'back'
  if (toIndex === 0 && isWithinRoute(from, SETTINGS_PATH)) return 'forward'
  if (fromIndex === -1 || toIndex === -1) return 'forward'
  if (fromIndex === toIndex) return 'none'
  return toIndex > fromIndex ? 'forward' : 'back'
}
