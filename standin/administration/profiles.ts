/*
 * Lets people read and change their own profile, which is a view of their account. Both routes go
 * through `own` first, so another person's id is refused before the body is read.
 */
import type { UserProfileDto } from '../../src/data/administration/profiles.ts'
import type { Account } from '../identity/rows.ts'
import type { Api, Call } from '../kit/api.ts'
import { nullable, phone, text } from '../kit/body.ts'
import { forbidden } from '../kit/refusal.ts'

/** Avatars are stored as data URLs, so the URL can be long. */
const LONGEST_URL = 4 * 1024 * 1024

/**
 * `phone` is renamed here because the imported body check has the same name.
 */
const answer = ({ id, displayName, phone: number, email, avatarUrl }: Account): UserProfileDto => ({
  id,
  displayName,
  phone: number,
  email,
  avatarUrl,
})

function own({ caller, id }: Call): Account {
  if (id() !== caller.id) throw forbidden('This profile belongs to someone else.')
  return caller
}

export function profiles(api: Api) {
  api.get('/profiles/:id', (call) => answer(own(call)))
  api.patch('/profiles/:id', (call) => {
    // The id comes from the caller's account.
    const { id } = own(call)
    const shape = {
      displayName: text({ max: 200 }),
      phone: nullable(phone),
      avatarUrl: nullable(text({ min: 0, max: LONGEST_URL })),
    }
    return answer(call.world.accounts.change(id, call.change(shape)))
  })
}
