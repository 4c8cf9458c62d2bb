import { Table } from '../kit/table.ts'
import { today } from '../kit/time.ts'
import type { World } from '../world.ts'
import { firstWorld } from './world.ts'

let made: { day: string; world: World } | undefined

/** Creating the initial data is slow, so it is done once a day and each stand-in gets a copy. */
export const copyOfFirstWorld: typeof firstWorld = (secrets) => {
  if (made?.day !== today()) {
    made = { day: today(), world: firstWorld(secrets) }
    for (const table of Object.values(made.world)) if (table instanceof Table) freeze(table.all())
  }
  return made.world.copy()
}

/**
 * Copies share their records. Freezing them makes an accidental change throw, instead of showing up in other copies.
 */
function freeze(value: unknown) {
  if (!Array.isArray(value) && (value as object | null)?.constructor !== Object) return
  Object.values(value as object).forEach(freeze)
  Object.freeze(value)
}
