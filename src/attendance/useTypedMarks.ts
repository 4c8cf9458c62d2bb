import { useCallback, useEffect, useState } from 'react'
import type { Uuid } from '../core/api/wireTypes.ts'
import { useInstituteContext } from '../core/institute/InstituteContext.tsx'
import { readRecord, removeKey, writeJson } from '../core/storage.ts'
import type { StoredKey } from '../core/stored.ts'

/** By the person marked. */
type Marks<Status> = Readonly<Record<Uuid, Status>>

/**
 * Marks that are not saved yet, by register: a look at another one takes none of them away, nor does a phone that ends the
 * page in the background.
 */
export function useTypedMarks<Status>(storedAs: StoredKey) {
  const { activeInstituteId: instituteId } = useInstituteContext()
  const [typed, setTyped] = useState(() => {
    // The page of the institute before removes its marks only after this.
    const kept = readRecord(storedAs, 'session')
    return (kept.instituteId === instituteId ? kept.typed : {}) as Record<string, Marks<Status>>
  })
  useEffect(() => void writeJson(storedAs, { instituteId, typed }, 'session'), [storedAs, instituteId, typed])
  // Who leaves for another page has been asked.
  useEffect(() => () => removeKey(storedAs, 'session'), [storedAs])
  const type = useCallback(
    (register: string, change: (marks: Marks<Status>) => Marks<Status>) =>
      setTyped((before) => ({ ...before, [register]: change(before[register] ?? {}) })),
    [],
  )
  return { typed, type, isTyped: Object.values(typed).some((marks) => Object.keys(marks).length > 0) }
}
