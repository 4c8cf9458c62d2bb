/*
 * Checks how dated attendance rules turn into the slots of a school day. The fixtures are versions
 * that compete by start day, save time and scope. The same fixtures go through the resolver, which
 * picks one version for a section, and through the history, which works out when each version
 * ends. The last two tests cover slot building, first from plain periods and then through
 * resolveAttendanceDaySlots against the data of openSchool.
 */
import { expect, test } from 'vitest'
import { openSchool } from '../testing.ts'
import type { AttendanceConfigDto } from './attendanceConfig.ts'
import { resolveAttendanceDaySlots } from './attendanceDay.ts'
import {
  buildAttendanceConfigTimeline,
  isAttendanceConfigActiveOn,
  toConfigHistoryVersion,
} from './attendanceHistory.ts'
import { buildPeriodAttendanceSlots, resolveAttendanceConfigVersion } from './attendanceSlots.ts'

/**
 * The given fields are spread last, so they override the defaults. Without any, a version covers
 * the whole institute.
 */
const version = (
  id: string,
  effectiveFrom: string,
  fields: Partial<AttendanceConfigDto> = {},
): AttendanceConfigDto => ({
  id,
  instituteId: 'i',
  effectiveFrom,
  method: 'daily',
  owner: 'class_teacher',
  scope: 'institute',
  classCodes: [],
  sectionCodes: [],
  createdAt: '2026-05-01T08:00:00.000Z',
  createdByUserProfileId: null,
  ...fields,
})

const JUNE = version('june', '2026-06-01')
const SEPTEMBER = version('september', '2026-09-01')
/**
 * Starts on the same day as SEPTEMBER but was created a day later, so only createdAt decides
 * between them.
 */
const REDONE = version('redone', '2026-09-01', { createdAt: '2026-05-02T08:00:00.000Z' })
/**
 * The blank after "A" is deliberate: the code must still match section "A", because both sides are
 * trimmed.
 */
const SECTION_A = version('section A', '2026-06-01', { scope: 'section', sectionCodes: ['A '] })
const CLASS_9 = version('class 9', '2026-06-01', { scope: 'class', classCodes: ['CLASS-9', 'CLASS-10'] })
const ONLY_9 = version('only 9', '2026-07-01', { scope: 'class', classCodes: ['CLASS-9'] })
/**
 * Has class scope but names no class, so it must not win for any section, not even where no other
 * class rule matches.
 */
const NOWHERE = version('nowhere', '2026-06-01', { scope: 'class' })

test.each([
  ['a section before a newer rule of the institute', '2026-09-15', 'CLASS-9', 'A', 'section A'],
  ['a class before a newer rule of the institute', '2026-09-15', 'CLASS-10', 'B', 'class 9'],
  ['the later of two classes', '2026-09-15', 'CLASS-9', 'B', 'only 9'],
  ['the last saved of two for one day', '2026-09-15', 'CLASS-1', 'B', 'redone'],
  ['what was in force then', '2026-08-31', 'CLASS-1', 'B', 'june'],
  ['nothing before the first day', '2026-05-31', 'CLASS-9', 'A', undefined],
])('attendance follows %s', (_, attendanceDate, classCode, sectionCode, expected) => {
  // The list is not in order of start, so the expected ids depend on the resolver sorting it
  // first.
  const configs = [REDONE, SEPTEMBER, ONLY_9, NOWHERE, CLASS_9, SECTION_A, JUNE]
  expect(resolveAttendanceConfigVersion({ configs, attendanceDate, classCode, sectionCode })?.id).toBe(expected)
})

test('the history shows until when each version applies, and which ones still do', () => {
  const records = [REDONE, SEPTEMBER, ONLY_9, CLASS_9, SECTION_A, JUNE]
  const versions = records.map((record) => toConfigHistoryVersion(record, new Map()))
  // Versions with equal starts keep their input order, because the sort is stable. That is why
  // "class 9" comes before "section A" and "june" below.
  const entries = buildAttendanceConfigTimeline(versions).map(({ version: entry, appliesTo }) => [
    entry.id,
    appliesTo,
    isAttendanceConfigActiveOn(entry, '2026-09-15', versions),
  ])
  // "class 9" ends on 2026-06-30 because "only 9" takes over CLASS-9 on 2026-07-01. It is still
  // active in September, since nothing has replaced it for CLASS-10.
  expect(entries).toEqual([
    ['class 9', '2026-06-30', true],
    ['section A', null, true],
    ['june', '2026-08-31', false],
    ['only 9', null, true],
    // This version never applied, because a later one replaced it before its first day.
    ['september', '2026-08-31', false],
    ['redone', null, true],
  ])
  expect(isAttendanceConfigActiveOn(versions[0]!, '2026-08-31', versions)).toBe(false)
})

test('periods are numbered by their place in the day', () => {
  const period = { id: 'p', dayOfWeek: 1, startsAt: '10:00:00', endsAt: '10:45', status: 'active' } as const
  // On Monday 2026-06-01 the draft and the Tuesday period drop out. Indexes 3 and 5 remain and
  // become positions 0 and 1, and the blank subject becomes "Period".
  const periods = [
    { ...period, periodIndex: 5, subjectLabel: ' ' },
    { ...period, periodIndex: 3, subjectLabel: 'Physics' },
    { ...period, periodIndex: 1, subjectLabel: 'Draft', status: 'inactive' as const },
    { ...period, periodIndex: 2, subjectLabel: 'On Tuesday', dayOfWeek: 2 },
  ]
  expect(buildPeriodAttendanceSlots(periods, '2026-06-01')).toMatchObject([
    { slotCode: 'slot:period:0', slotLabel: 'P1 · Physics', periodIndex: 0, startsAt: '10:00' },
    { slotCode: 'slot:period:1', slotLabel: 'P2 · Period', periodIndex: 1 },
  ])
  expect(buildPeriodAttendanceSlots(periods, 'someday')).toEqual([])
})

test('a day has the slots of its rules, and a failed read is an error, not an empty day', async () => {
  const { world, instituteId, failNext } = await openSchool()
  const slotsOf = async (code: string) => {
    // Takes the first class with this code that has an enrollment.
    const level = world.classes
      .where({ instituteId, code })
      .find(({ id }) => world.enrollments.where({ classId: id })[0])!
    const [section] = world.sections.where({ classId: level.id })
    const monday = '2030-01-07'
    return resolveAttendanceDaySlots(instituteId, level, section!, monday)
  }
  expect(await slotsOf('CLASS-9')).toMatchObject({ slots: [{ slotLabel: 'Morning' }, { slotLabel: 'Afternoon' }] })
  const { slots } = await slotsOf('CLASS-11')
  // Only period-wise rules can give more than two slots, so this also shows that CLASS-11 reads
  // the timetable, which the failure below relies on.
  expect(slots.length).toBeGreaterThan(3)
  expect(slots[0]!.slotLabel).toMatch(/^P1 · [A-Z][a-z]+/)
  await failNext('/timetable', 500, 'Down')
  expect(await slotsOf('CLASS-11')).toMatchObject({ status: 'error', errorMessage: 'Down' })
})
