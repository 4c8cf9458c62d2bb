import { expect, test } from 'vitest'
import type { ApiClient } from '../core/api/client.ts'
import { recordingClient } from '../core/testing/recordingClient.ts'
import { createClass, createSection, deleteSection, updateClass, updateSection } from '../data/classes/classWrites.ts'
import { createSubject, deleteSubject, updateSubject } from './subjects/subjectWrites.ts'
import { createTimetableAssignment, createTimetableSlot, updateTimetableSlot } from './timetable/timetableWrites.ts'

const id = (digit: number) => `9f1c7a52-5a3e-4d0b-8a11-2b7c6d5e4f3${digit}`
const year = { instituteId: id(1), academicYearId: id(2) }
const place = { instituteId: id(1), academicYearId: id(2), classId: id(3), sectionId: id(4) }
const wirePlace = { institute_id: id(1), academic_year_id: id(2), class_id: id(3), section_id: id(4) }
const { section_id: _, ...wireClass } = wirePlace

type Write = (client: ApiClient) => Promise<unknown>

test.each<[string, Write, unknown[]]>([
  [
    'a section that nobody leads yet',
    (client) => createSection({ ...year, classId: id(3), name: ' A ', code: 'A', capacity: 50, sortOrder: 1 }, client),
    ['POST', '/sections', { ...wireClass, name: 'A', code: 'A', capacity: 50, sort_order: 1, class_teacher_id: null }],
  ],
  [
    'a section that loses its teacher and its room',
    (client) => updateSection(` ${id(4)} `, { classTeacherId: null, room: null }, client),
    ['PATCH', `/sections/${id(4)}`, { class_teacher_id: null, room: null }],
  ],
  [
    'the status of a class alone',
    (client) => updateClass(id(3), { status: 'inactive' }, client),
    ['PATCH', `/classes/${id(3)}`, { status: 'inactive' }],
  ],
  ['the end of a section', (client) => deleteSection(id(4), client), ['DELETE', `/sections/${id(4)}`, null]],
  [
    'a subject for no class in particular',
    (client) => updateSubject(id(5), { code: '', applicableClassCodes: [] }, client),
    ['PATCH', `/subjects/${id(5)}`, { code: '', applicable_class_codes: [] }],
  ],
  ['the end of a subject', (client) => deleteSubject(` ${id(5)} `, client), ['DELETE', `/subjects/${id(5)}`, null]],
  [
    'a teacher of a subject',
    (client) => createTimetableAssignment({ ...place, subjectId: id(5), teacherId: id(6), status: 'active' }, client),
    ['POST', '/timetable/assignments', { ...wirePlace, subject_id: id(5), teacher_id: id(6), status: 'active' }],
  ],
  [
    'a period that moves to another day and loses its room',
    (client) => updateTimetableSlot(id(7), { dayOfWeek: 2, room: null }, client),
    ['PATCH', `/timetable/${id(7)}`, { day_of_week: 2, room: null }],
  ],
])('sends %s', async (_, write, request) => {
  const { sent, client } = recordingClient()
  await write(client)
  expect(sent).toEqual([request])
})

const slot = { dayOfWeek: 1, periodIndex: 1, startsAt: '08:30', endsAt: '09:10', room: null } as const
const named = { name: 'Class 9', code: 'CLASS-9', sortOrder: 9 }
const subject = { name: 'Art', code: 'ART', category: 'Core', periodsPerWeek: 2, applicableClassCodes: [] }

test.each<[string, Write]>([
  [
    'academic_year_id must be a valid UUID',
    (client) => createClass({ ...place, academicYearId: ' ', ...named }, client),
  ],
  [
    'institute_id must be a valid UUID',
    (client) => createSubject({ instituteId: '', ...subject, status: 'draft' }, client),
  ],
  [
    'teacher_assignment_id must be a valid UUID',
    (client) => createTimetableSlot({ ...place, teacherAssignmentId: 'x', ...slot, status: 'inactive' }, client),
  ],
  ['section_id must be a valid UUID', (client) => updateSection('A', {}, client)],
  ['At least one field is required', (client) => updateSection(id(4), {}, client)],
])('says "%s" before anything is sent', async (message, write) => {
  const { sent, client } = recordingClient()
  await expect(write(client)).rejects.toThrow(message)
  expect(sent).toEqual([])
})
