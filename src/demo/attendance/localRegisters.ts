/*
 * Stores attendance registers on this device and hands them out by recency or by section. Saving
 * replaces the whole list, and readers load it from the same store. Lookups by section group the
 * list once and reuse the groups while the store returns the same array.
 */
import type { IsoTime } from '../../core/api/wireTypes.ts'
import type { DateKey } from '../../core/format/dates.ts'
import { createClientDataStore } from '../../core/storage/clientStore.ts'
import type { AttendanceMethod } from '../../data/attendance/attendanceConfig.ts'
import { groupBy } from '../../data/byId.ts'
import { normalizeSectionKey, type StudentKey } from '../../data/classes/sectionKeys.ts'

/** Attendance of one section in one slot of a day. Students on neither list were present. */
export interface LocalRegister {
  /** "10::A" */
  sectionKey: string
  date: DateKey
  slotId: string
  method: AttendanceMethod
  status: 'draft' | 'submitted'
  absentIds: StudentKey[]
  leaveIds: StudentKey[]
  markedById: string
  markedByName: string
  submittedAt: IsoTime | null
  updatedAt: IsoTime
}

const store = createClientDataStore<{ registers: readonly LocalRegister[] }>({
  storageKey: 'tavrin.attendance-registers.v2',
  seed: () => ({ registers: [] }),
  // Missing or malformed data becomes an empty list, so readers can rely on an array.
  normalize: (stored) => {
    const { registers } = (stored ?? {}) as { registers?: unknown }
    return { registers: Array.isArray(registers) ? (registers as LocalRegister[]) : [] }
  },
})

/**
 * Registers left out of the argument are lost, so pass the full list.
 */
export const saveLocalRegisters = (registers: readonly LocalRegister[]) => void store.set({ registers })

export const isSubmitted = ({ status }: LocalRegister) => status === 'submitted'

/** Newest first. */
export const listRegistersByRecency = () =>
  store.load().registers.toSorted((a, b) => Number(a.updatedAt < b.updatedAt) - Number(a.updatedAt > b.updatedAt))

/** Registers by section, cached because reports look up each section many times. */
const sections = new WeakMap<readonly LocalRegister[], Map<string, LocalRegister[]>>()

export function listSectionRegisters(sectionKey: string): readonly LocalRegister[] {
  const { registers } = store.load()
  // The array itself is the cache key. Changing it in place would leave old groups in use, so
  // saving needs a new array.
  const bySection =
    sections.get(registers) ?? groupBy(registers, (register) => normalizeSectionKey(register.sectionKey))
  sections.set(registers, bySection)
  // Both sides are normalized, so different spellings of a key can meet. An unknown section gives
  // an empty list.
  return bySection.get(normalizeSectionKey(sectionKey)) ?? []
}
