import { idFor } from '../kit/ids.ts'
import type { World } from '../world.ts'
import type { SharedSecrets } from './accounts.ts'

interface Person {
  id: string
  name: string
  email: string | null
  phone: string | null
}

/** Adds an account for one of the portals, with a made-up e-mail address if the person has none. */
export function addPortalAccount(world: World, person: Person, secrets: SharedSecrets): string {
  const id = idFor(`account/${person.id}`)
  world.accounts.add({
    id,
    email: person.email ?? `${person.id}@accounts.invalid`,
    displayName: person.name,
    phone: person.phone,
    avatarUrl: null,
    status: 'active',
    operator: false,
    ...secrets,
  })
  return id
}
