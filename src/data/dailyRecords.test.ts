/*
 * Tests how leave requests, complaints and diary entries become the items shown on screen, above
 * all what appears when names, dates or labels are missing. The leave test reads from a school
 * opened once for the file, while the others build their own small records.
 */
import { beforeAll, expect, test } from 'vitest'
import { byId } from './byId.ts'
import { type ComplaintDto, complaintDtosToItems, withRequesters } from './complaints.ts'
import { type DiaryEntryDto, diaryDayDtoToItem } from './diary.ts'
import { leaveDayCount, leaveRequestDtoToItem, loadLeaveRequests, loadStudentLeave } from './leave.ts'
import { studentDtosToListItems } from './people/students.ts'
import { openSchool, type School } from './testing.ts'

let school: School
beforeAll(async () => {
  school = await openSchool()
})

// Both end days count, so 2 to 4 March gives 3. A reversed range or an unreadable date gives 0
// instead of a negative number or NaN.
test.each([
  ['2026-03-02', '2026-03-04', 3],
  ['2026-03-02', '2026-03-02', 1],
  ['2026-03-04', '2026-03-02', 0],
  ['2026-03-02', 'soon', 0],
])('a leave from %s to %s has %i days', (from, to, days) => {
  expect(leaveDayCount(from, to)).toBe(days)
})

test('leave tells who is away and who decides, and parts of ids where names are missing', async () => {
  const { instituteId, world } = school
  const ofTeachers = (await loadLeaveRequests(instituteId)).items.filter((one) => one.subjectKind === 'teacher')
  expect(ofTeachers.find(({ status }) => status === 'rejected')).toMatchObject({
    className: '—',
    toRole: expect.stringMatching(/^(Principal|Institute admin)$/),
    decisionNote: 'The exams are held on these days.',
  })

  const request = (await loadStudentLeave(instituteId)).items.find(({ status }) => status === 'rejected')!
  const classes = { classesById: byId(world.classes.all()), sectionsById: byId(world.sections.all()) }
  const students = { studentsById: byId(studentDtosToListItems(world.students.all())) }
  // Empty maps mean that the records were looked up and not found, unlike a map that is left out,
  // which means that they are still loading.
  const nobody = { studentsById: new Map(), classesById: new Map(), sectionsById: new Map() }
  const className = expect.stringMatching(/-[A-Z]+$/)
  const { displayName: name } = world.students.get(request.studentId)!
  expect(leaveRequestDtoToItem(request, { ...classes, ...students })).toMatchObject({ name, className, toRole: '—' })
  // Without `studentsById` the name is an ellipsis, while the class can already be shown.
  expect(leaveRequestDtoToItem(request, classes)).toMatchObject({ name: '…', className })
  // With empty maps, the first eight characters of the ids stand in for the names.
  expect(leaveRequestDtoToItem(request, nobody)).toMatchObject({
    name: `Student ${request.studentId!.slice(0, 8)}`,
    className: `Sec ${request.sectionId!.slice(0, 8)}`,
  })
})

test('complaints are in the column of their status; drafts and archived ones are left out', () => {
  const id = '0123456789'
  // The blank category makes the role fall back to "Requester".
  const complaint = (fields: Partial<ComplaintDto>) => ({ category: ' ', ...fields }) as ComplaintDto
  // The forwarded complaint has both ids: the student's takes precedence, and as it is not among
  // the names, the placeholder stays although the teacher is known. The clerk is found only in the
  // map of members. The last id is in neither, so its complaint keeps "Requester".
  const items = withRequesters(
    complaintDtosToItems([
      complaint({ status: 'draft' }),
      complaint({ status: 'forwarded', studentId: id, teacherId: 'known' }),
      complaint({ status: 'closed', teacherId: 'known', priority: 'high' }),
      complaint({ status: 'archived' }),
      complaint({ status: 'rejected' }),
      complaint({ status: 'pending', requestedByUserId: 'clerk' }),
      complaint({ status: 'pending', requestedByUserId: 'whose name the role may not read' }),
    ]),
    { known: 'Asha Rao' },
    new Map([['clerk', 'Vidya Hegde']]),
  )
  // Five of the seven remain, in their original order. A missing priority is shown as "Low".
  expect(
    items.map(({ from, role, status, backendStatus, priority }) => [from, role, status, backendStatus, priority]),
  ).toEqual([
    ['Student 01234567', 'Requester', 'review', 'forwarded', 'Low'],
    ['Asha Rao', 'Requester', 'resolved', 'closed', 'High'],
    ['Requester', 'Requester', 'rejected', 'rejected', 'Low'],
    ['Vidya Hegde', 'Requester', 'pending', 'pending', 'Low'],
    ['Requester', 'Requester', 'pending', 'pending', 'Low'],
  ])
})

test('a diary day keeps the order of its rows, and one without a readable time is a draft', () => {
  // The rows are given out of order: the one without a `sortOrder` is expected first, and its
  // blank label becomes "Class".
  const rows = [
    { classLabel: 'Class 9-A', sortOrder: 2 },
    { classLabel: ' ', sortOrder: null },
  ]
  // "soon" cannot be read as a time, so `submittedAt` is expected to be empty. The empty map of
  // names leads to the placeholder made from the teacher's id.
  const entry = { teacherId: '0123456789', submittedAt: 'soon', rows } as DiaryEntryDto
  expect(diaryDayDtoToItem(entry, new Map())).toMatchObject({
    submittedAt: '',
    teacherName: 'Teacher 01234567',
    rows: [{ className: 'Class', description: '' }, { className: 'Class 9-A' }],
  })
})
