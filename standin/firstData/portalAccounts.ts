import { idFor } from '../kit/ids.ts'
import type { World } from '../world.ts'
import type { SharedSecrets } from './accounts.ts'

interface Person {
  id: string
  name: string
  email: string | null
  phone: string | null
}

/** A login for one of the portals. Who has no mailbox gets a made-up address. */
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
