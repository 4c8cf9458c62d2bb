/*
 * Checks that different spellings of a class and section end in one key, that student keys are
 * built and parsed, and that a persona's assigned sections use the same form.
 */
import { expect, test } from 'vitest'
import { attendancePersonaForRoleCode, resolveAttendancePersona } from '../attendance/attendancePersonas.ts'
import { buildStudentKey, normalizeSectionKeys, parseStudentKey, studentKeyForRecord } from './sectionKeys.ts'

// Duplicates merge after normalizing and blanks drop out, but "::A" stays although it names no
// class. "Grade10", without a space, keeps its prefix.
test.each([
  [['Grade 10::A', '10::a', ' '], ['10::A']],
  [
    ['Class 9::b', 'Grade 10', '::A'],
    ['9::B', '10', '::A'],
  ],
  [
    ['class   9', 'Grade Class 5', '1st Year', 'Grade10'],
    ['9', '5', '1st Year', 'Grade10'],
  ],
])('the sections %j are %j', (keys, expected) => {
  expect(normalizeSectionKeys(keys)).toEqual(expected)
})

// Only plain digits are padded to two places. A blank roll number counts as "0" and becomes "00".
test.each([
  ['7', 'stu:10:A:07'],
  ['123', 'stu:10:A:123'],
  ['A 12', 'stu:10:A:A12'],
  [' ', 'stu:10:A:00'],
])('roll number "%s" is in the key %s', (rollNo, key) => {
  expect(buildStudentKey({ classLabel: 'Grade 10', section: ' a ', rollNo })).toBe(key)
})

// Parsing does not pad: "7" stays "7", though building a key would write "07".
test('a student key is parsed into its parts, unless it lacks the class', () => {
  expect(parseStudentKey('STU:10:a:7')).toEqual({ classId: '10', section: 'A', rollNo: '7' })
  expect(parseStudentKey('stu::A:07')).toBeNull()
})

// A roll number wins even over an id that is already a key. Without one, such an id is kept
// unchanged, although it names another class than the record.
test.each([
  [{ id: 'S-2041' }, 'stu:10:A:S2041'],
  [{ id: 'stu:9:B:03' }, 'stu:9:B:03'],
  [{ id: 'stu:9:B:03', rollNo: '4' }, 'stu:10:A:04'],
  [{}, 'stu:10:A:x'],
])('the record %j has the key %s', (record, key) => {
  expect(studentKeyForRecord({ ...record, classLabel: 'Grade 10', section: 'A' })).toBe(key)
})

test('assigned sections only limit roles that work in assigned classes', () => {
  const keysOf = (roleCode: string) =>
    resolveAttendancePersona({ persona: attendancePersonaForRoleCode(roleCode), assignedSectionKeys: ['Class 9::b'] })
      .assignedSectionKeys
  expect(keysOf('ROL-ATT-COORD')).toEqual(['9::B'])
  expect(keysOf('ROL-001')).toEqual([])
  // Plain objects inherit a property called "constructor", so a careless lookup by role code would
  // find it instead of falling back to "admin".
  expect(attendancePersonaForRoleCode('constructor')).toBe('admin')
})
