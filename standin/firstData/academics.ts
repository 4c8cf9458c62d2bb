import type { SubjectDto } from '../../src/data/academics/subjects.ts'
import type { ClassDto, SectionDto } from '../../src/data/classes/classes.ts'
import { classSortKey } from '../../src/data/classes/classNames.ts'
import { timeOn } from '../kit/time.ts'
import type { World } from '../world.ts'
import type { Place } from './place.ts'

export interface ClassPlan {
  name: string
  code: string
  /** Age of most students when the year begins. */
  age: number
  /** Section code to number of students. */
  sections: Record<string, number>
}

export interface SubjectPlan {
  name: string
  code: string
  category: string
  periodsPerWeek: number
  classes: string[]
  /** Taught only in sections with this code: the last two classes are divided into science and commerce. */
  section?: string
  teachers: number
  status?: 'draft'
}

export const yearOf = (world: World, { instituteId }: Place, status: string) =>
  world.academicYears.where({ instituteId }).find((year) => year.status === status)!

export function addClasses(world: World, place: Place, yearStatus: string, plans: ClassPlan[]) {
  const year = yearOf(world, place, yearStatus)
  // Date the records of next year's classes to the start of the active year, because they were already created then.
  const [firstDay] = [year.startsOn, yearOf(world, place, 'active').startsOn].sort()
  const time = timeOn(firstDay!)
  const common = { instituteId: place.instituteId, academicYearId: year.id, createdAt: time, updatedAt: time }
  for (const { name, code, sections } of plans) {
    const schoolClass: ClassDto = {
      ...common,
      id: place.id(`class/${yearStatus}/${code}`),
      name,
      code,
      sortOrder: classSortKey(name),
      status: 'active',
    }
    world.classes.add(schoolClass)
    for (const [index, sectionCode] of Object.keys(sections).entries()) {
      const section: SectionDto = {
        ...common,
        id: place.id(`section/${yearStatus}/${code}-${sectionCode}`),
        classId: schoolClass.id,
        name: sectionCode,
        code: sectionCode,
        capacity: 50,
        room: null,
        sortOrder: index + 1,
        status: 'active',
        classTeacherId: null,
      }
      world.sections.add(section)
    }
  }
}

export function addSubjects(world: World, { id, instituteId }: Place, plans: SubjectPlan[]) {
  for (const { name, code, category, periodsPerWeek, classes, status = 'active' } of plans) {
    const subject: SubjectDto = {
      id: id(`subject/${code}`),
      instituteId,
      name,
      code,
      category,
      periodsPerWeek,
      applicableClassCodes: classes,
      status,
      updatedAt: timeOn(world.academicYears.where({ instituteId, status: 'active' })[0]!.startsOn),
    }
    world.subjects.add(subject)
  }
}

/** Finds a section by its label, which includes the class: "CLASS-10-A". */
export function sectionNamed(world: World, place: Place, label: string, yearStatus = 'active'): SectionDto {
  return world.sections.get(place.id(`section/${yearStatus}/${label}`))!
}
