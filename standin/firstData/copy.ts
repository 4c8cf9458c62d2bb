import { Table } from '../kit/table.ts'
import { today } from '../kit/time.ts'
import type { World } from '../world.ts'
import { firstWorld } from './world.ts'

let made: { day: string; world: World } | undefined

/** The first world takes long to make. It is made once a day, and everybody starts with a copy. */
export const copyOfFirstWorld: typeof firstWorld = (secrets) => {
  if (made?.day !== today()) {
    made = { day: today(), world: firstWorld(secrets) }
    for (const table of Object.values(made.world)) if (table instanceof Table) freeze(table.all())
  }
  return made.world.copy()
}

/** The copies share their records: altering one in place must fail, not surprise the next one's owner. */
function freeze(value: unknown) {
  if (!Array.isArray(value) && (value as object | null)?.constructor !== Object) return
  Object.values(value as object).forEach(freeze)
  Object.freeze(value)
}
