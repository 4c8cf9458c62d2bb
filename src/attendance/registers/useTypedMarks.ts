import { useEffect, useState } from 'react'
import { readRecord, removeKey, writeJson } from '../../core/storage.ts'
import type { Marks } from './sheets.ts'

const KEY = 'tavrin.admin.attendance-marks.v1'

/**
 * Marks that are not saved yet, by section, day and slot: a look at another register takes none of them away, nor does a
 * phone that ends the page in the background.
 */
export function useTypedMarks() {
  const [typed, setTyped] = useState(() => readRecord(KEY, 'session') as Record<string, Marks>)
  useEffect(() => void writeJson(KEY, typed, 'session'), [typed])
  // Who leaves for another page has been asked.
  useEffect(() => () => removeKey(KEY, 'session'), [])
  const type = (key: string, marks: Marks) => setTyped((before) => ({ ...before, [key]: marks }))
  return [typed, type] as const
}
