import { useCallback, useEffect, useState } from 'react'
import type { Uuid } from '../core/api/wireTypes.ts'
import { readRecord, removeKey, writeJson } from '../core/storage.ts'
import type { StoredKey } from '../core/stored.ts'

/** By the person marked. */
type Marks<Status> = Readonly<Record<Uuid, Status>>

/**
 * Marks that are not saved yet, by register: a look at another one takes none of them away, nor does a phone that ends the
 * page in the background.
 */
export function useTypedMarks<Status>(storedAs: StoredKey) {
  const [typed, setTyped] = useState(() => readRecord(storedAs, 'session') as Record<string, Marks<Status>>)
  useEffect(() => void writeJson(storedAs, typed, 'session'), [storedAs, typed])
  // Who leaves for another page has been asked.
  useEffect(() => () => removeKey(storedAs, 'session'), [storedAs])
  const type = useCallback(
    (register: string, change: (marks: Marks<Status>) => Marks<Status>) =>
      setTyped((before) => ({ ...before, [register]: change(before[register] ?? {}) })),
    [],
  )
  return { typed, type, isTyped: Object.values(typed).some((marks) => Object.keys(marks).length > 0) }
}
