import { addRegistrations } from './registrations.ts'
import { World } from '../world.ts'
import { addAccounts, addInstitutes, type SharedSecrets } from './accounts.ts'

/** The same believable world at every start, with all dates counted from today. */
export function firstWorld(secrets: SharedSecrets): World {
  const world = new World()
  let phone = 9_000_000_000
  const nextPhone = () => String(++phone)
  addInstitutes(world)
  addAccounts(world, secrets, nextPhone)
  addRegistrations(world)
  return world
}
