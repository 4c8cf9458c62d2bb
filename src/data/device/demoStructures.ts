import { classSectionLabel } from '../../core/format/classSectionLabel.ts'
import type { DemoProfileId } from '../../core/tenant/scope.ts'
import type { AcademicClassGroup, AcademicDepartment, AcademicStructure } from './academicStructure.ts'

type SchoolGroup = Pick<AcademicClassGroup, 'levelId' | 'section' | 'students' | 'capacity' | 'room' | 'hasTimetable'>

const schoolGroups: SchoolGroup[] = [
  { levelId: '12', section: 'A', students: 38, capacity: 40, room: '201', hasTimetable: true },
  { levelId: '12', section: 'B', students: 36, capacity: 40, room: '202', hasTimetable: true },
  { levelId: '11', section: 'A', students: 41, capacity: 42, room: '301', hasTimetable: true },
  { levelId: '11', section: 'C', students: 36, capacity: 42, room: '303', hasTimetable: false },
  { levelId: '10', section: 'A', students: 44, capacity: 44, room: '401', hasTimetable: true },
  { levelId: '9', section: 'B', students: 39, capacity: 42, room: '501', hasTimetable: false },
]

const SECTIONS = ['A', 'B', 'C', 'D']

const DEMO_SCHOOL_STRUCTURE: AcademicStructure = {
  mode: 'school',
  levelLabel: 'Class',
  departmentLabel: 'Department',
  classPageTitle: 'Classes & Sections',
  classPageSubtitle: '6 classes · 126 sections',
  subjectLabel: 'Subject',
  subjectsPageTitle: 'Subjects & Faculty',
  levels: ['9', '10', '11', '12'].map((id) => ({ id, label: `Class ${id}`, shortLabel: id })),
  sections: SECTIONS,
  departments: [],
  classGroups: schoolGroups.map((group, index) => ({
    ...group,
    id: `${group.levelId}-${group.section}`,
    displayName: `Class ${group.levelId}-${group.section}`,
    teacher: `Demo Teacher ${index + 1}`,
  })),
}

const years = [
  { id: 'fy', label: '1st Year', shortLabel: 'FY' },
  { id: 'sy', label: '2nd Year', shortLabel: 'SY' },
]

const stream = (code: string, name: string): AcademicDepartment => ({
  id: code.toLowerCase(),
  code,
  name,
  levelIds: years.map((year) => year.id),
})

const DEMO_COLLEGE_STREAMS = [
  stream('MPC', 'Maths · Physics · Chemistry'),
  stream('BIPC', 'Biology · Physics · Chemistry'),
  stream('CEC', 'Civics · Economics · Commerce'),
  stream('MEC', 'Maths · Economics · Commerce'),
]

const ROOMS = ['Block A-101', 'Block A-102', 'Block B-201', 'Block B-202', 'Block C-301', 'Lab-1'] as const

function buildDemoCollegeClassGroups(): AcademicClassGroup[] {
  const places = DEMO_COLLEGE_STREAMS.flatMap(({ id, code }) => {
    const sections = code === 'MPC' || code === 'BIPC' ? SECTIONS : SECTIONS.slice(0, 3)
    return years.flatMap((year) => sections.map((section) => ({ id, code, year, section })))
  })
  return places.map(({ id, code, year, section }, index) => ({
    id: `${id}-${year.id}-${section.toLowerCase()}`,
    levelId: year.id,
    section,
    departmentId: id,
    displayName: classSectionLabel(`${code} · ${year.label}`, section),
    teacher: `Demo Lecturer ${(index % 8) + 1}`,
    students: 42 + (index % 5) * 3,
    capacity: 50,
    room: ROOMS[index % ROOMS.length] ?? ROOMS[0],
    hasTimetable: index % 4 !== 3,
  }))
}

const DEMO_COLLEGE_STRUCTURE: AcademicStructure = {
  mode: 'college',
  levelLabel: 'Year',
  departmentLabel: 'Department',
  classPageTitle: 'Departments, Years & Sections',
  classPageSubtitle: '4 streams · 2 years · multiple sections per batch',
  subjectLabel: 'Subject',
  subjectsPageTitle: 'Subjects & Faculty',
  levels: years,
  sections: SECTIONS,
  departments: DEMO_COLLEGE_STREAMS,
  classGroups: buildDemoCollegeClassGroups(),
}

export function demoStructureOf(profileId: DemoProfileId): AcademicStructure {
  return profileId === 'inter_college' ? DEMO_COLLEGE_STRUCTURE : DEMO_SCHOOL_STRUCTURE
}
