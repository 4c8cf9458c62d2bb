import { getServiceClient } from './admin.ts'
import { recordName } from './changes.ts'
import type { Completion } from './write.ts'

type Lists = Record<string, unknown>

/**
 * Names what lists held when somebody began to tick in them: `toWire(changes)` with `over: toWire({ subjects })`. The
 * service takes such a list whole, and a colleague may have ticked something else meanwhile.
 */
export interface OverChoices {
  over?: Lists
}

/** Lays what was ticked and unticked over the lists as they are now. */
export async function withChoicesOfOthers(
  { path, body }: Parameters<Completion>[0],
  read: () => Promise<object | undefined> = () => getServiceClient().get(path),
): Promise<Lists> {
  const { over, ...fields } = body as Lists & OverChoices
  if (!over) return fields
  const now = { ...(await read()) } as Lists
  const lists = Object.entries(fields).map(([name, typed]) => {
    if (!(name in over)) return [name, typed]
    return [name, choicesOver(listOf(now[recordName(name)]), listOf(over[name]), typed)]
  })
  return Object.fromEntries(lists) as Lists
}

const listOf = (value: unknown): unknown[] =>
  Array.isArray(value)
    ? value.flatMap((choice: unknown) => (typeof choice === 'string' ? choice.trim() || [] : [choice]))
    : []

function choicesOver(now: unknown[], before: unknown[], typed: unknown): unknown {
  const isUntouched = now.length === before.length && now.every((choice) => before.includes(choice))
  // As it was typed, also its order: the first role is the main one.
  if (isUntouched) return typed
  const chosen = listOf(typed)
  const ofOthers = now.filter((choice) => !before.includes(choice) && !chosen.includes(choice))
  const left = chosen.filter((choice) => now.includes(choice) || !before.includes(choice))
  const choices = [...left, ...ofOthers]
  // Two who untick one half each mean to leave something.
  return choices.length > 0 ? choices : typed
}
