import { getServiceClient } from './admin.ts'
import { recordName } from './changes.ts'
import type { Completion } from './write.ts'

type Lists = Record<string, unknown>

/**
 * `previous` holds each list as it was before the user changed it, such as `previous: toWire({ subjects })`. The
 * service replaces such a list as a whole, so `previous` is needed to tell the user's changes from those that a
 * colleague has made meanwhile.
 */
interface OverChoices {
  previous?: Lists
}

/** Returns the body to send: the service's current lists, with the choices that the user has ticked or unticked. */
export async function withChoicesOfOthers(
  { path, body }: Parameters<Completion>[0],
  read: () => Promise<object | undefined> = () => getServiceClient().get(path),
): Promise<Lists> {
  const { previous, ...fields } = body as Lists & OverChoices
  if (!previous) return fields
  const now = { ...(await read()) } as Lists
  const lists = Object.entries(fields).map(([name, typed]) => {
    if (!(name in previous)) return [name, typed]
    return [name, choicesOver(listOf(now[recordName(name)]), listOf(previous[name]), typed)]
  })
  return Object.fromEntries(lists) as Lists
}

const listOf = (value: unknown): unknown[] =>
  Array.isArray(value)
    ? value.flatMap((choice: unknown) => (typeof choice === 'string' ? choice.trim() || [] : [choice]))
    : []

function choicesOver(now: unknown[], before: unknown[], typed: unknown): unknown {
  const isUntouched = now.length === before.length && now.every((choice) => before.includes(choice))
  // No colleague has changed the list, so send it in the user's own order. In a list of roles, the first one is the
  // main role.
  if (isUntouched) return typed
  const chosen = listOf(typed)
  const ofOthers = now.filter((choice) => !before.includes(choice) && !chosen.includes(choice))
  const left = chosen.filter((choice) => now.includes(choice) || !before.includes(choice))
  const choices = [...left, ...ofOthers]
  // If two people untick one half each, nothing would remain. Send this user's choices instead.
  return choices.length > 0 ? choices : typed
}
