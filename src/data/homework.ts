import { getAdminApiClient } from '../core/api/admin.ts'
import { toWire } from '../core/api/changes.ts'
import { ApiClientError } from '../core/api/error.ts'
import { requireUuid } from '../core/api/ids.ts'
import { withQuery } from '../core/api/lists.ts'
import type { IsoTime, Uuid } from '../core/api/wireTypes.ts'
import { classSectionLabel } from '../core/format/classSectionLabel.ts'
import type { DateKey } from '../core/format/dates.ts'
import { adminQueryKeys } from '../core/query/keys.ts'
import { adminQueryHook, instituteQuery, recordQuery } from '../core/query/useAdminQuery.ts'
import { listSubjects, type SubjectListItem, subjectDtosToListItems } from './academics/subjects.ts'
import { type ById, byId } from './byId.ts'
import { type ClassDto, listClassesAndSections, type SectionDto } from './classes/classes.ts'
import { codeOrName, fallbackEntityLabel, nameOrCode } from './entityLabel.ts'
import { type AdminListResult, type AdminLoadResult, loadForInstitute, loadMappedList, requireList } from './loading.ts'
import { listAllTeachers, type TeacherListItem, teacherDtosToListItems } from './people/teachers.ts'

export interface HomeworkDto {
  id: Uuid
  instituteId: Uuid
  academicYearId: Uuid
  sectionId: Uuid
  subjectId: Uuid
  teacherId: Uuid
  title: string
  description: string | null
  instructions: string | null
  /** "homework", "assignment", "project" …; shown unchanged. */
  kind: string
  status: 'draft' | 'published' | 'expired'
  dueDate: DateKey
  publishedAt: IsoTime | null
  updatedAt: IsoTime
}

export interface HomeworkItem
  extends Pick<
    HomeworkDto,
    | 'id'
    | 'instituteId'
    | 'title'
    | 'instructions'
    | 'kind'
    | 'status'
    | 'dueDate'
    | 'teacherId'
    | 'publishedAt'
    | 'updatedAt'
  > {
  description: string
  teacherName: string
  /** "Class 10 · Sec A" */
  classLabel: string
  subjectLabel: string
}

interface HomeworkLookups {
  teachersById: ById<TeacherListItem>
  sectionsById: ById<SectionDto>
  classesById: ById<ClassDto>
  subjectsById: ById<SubjectListItem>
}

interface HomeworkFilter {
  instituteId: Uuid
  academicYearId?: Uuid
  sectionId?: Uuid
  subjectId?: Uuid
  teacherId?: Uuid
  status?: HomeworkDto['status']
  kind?: string
  dueFrom?: DateKey
  dueTo?: DateKey
}

async function listHomework(filter: HomeworkFilter, client = getAdminApiClient()) {
  return client.get<HomeworkDto[]>(
    withQuery('/api/v1/homework', toWire({ ...filter, instituteId: requireUuid(filter.instituteId, 'institute_id') })),
  )
}

async function getHomework(homeworkId: Uuid, client = getAdminApiClient()) {
  return client.get<HomeworkDto>(`/api/v1/homework/${requireUuid(homeworkId, 'homework_id')}`)
}

function homeworkSectionLabel(sectionId: Uuid, { sectionsById, classesById }: HomeworkLookups): string {
  const section = sectionsById.get(sectionId)
  if (!section) return fallbackEntityLabel(sectionId, 'Section')
  const className = nameOrCode(classesById.get(section.classId)) || fallbackEntityLabel(section.classId, 'Class')
  return classSectionLabel(className, codeOrName(section) || '—')
}

function homeworkDtoToItem(homework: HomeworkDto, lookups: HomeworkLookups): HomeworkItem {
  const { id, instituteId, teacherId, subjectId, kind, status, dueDate, publishedAt, updatedAt } = homework
  return {
    id,
    instituteId,
    title: homework.title?.trim() || 'Untitled',
    description: homework.description ?? '',
    instructions: homework.instructions,
    kind,
    status,
    dueDate,
    teacherId,
    teacherName: lookups.teachersById.get(teacherId)?.name ?? fallbackEntityLabel(teacherId, 'Teacher'),
    classLabel: homeworkSectionLabel(homework.sectionId, lookups),
    subjectLabel: lookups.subjectsById.get(subjectId)?.name ?? fallbackEntityLabel(subjectId, 'Subject'),
    publishedAt,
    updatedAt: updatedAt ?? '',
  }
}

function homeworkDtosToItems(homework: HomeworkDto[], lookups: HomeworkLookups): HomeworkItem[] {
  return requireList(homework, 'Homework').map((record) => homeworkDtoToItem(record, lookups))
}

async function loadHomeworkLookups(instituteId: Uuid): Promise<HomeworkLookups> {
  const [{ sections, classes }, teachers, subjects] = await Promise.all([
    listClassesAndSections({ instituteId }),
    listAllTeachers({ instituteId }),
    listSubjects({ instituteId }),
  ])
  return {
    teachersById: byId(teacherDtosToListItems(teachers)),
    sectionsById: byId(sections),
    classesById: byId(classes),
    subjectsById: byId(subjectDtosToListItems(subjects)),
  }
}

type HomeworkResult = AdminLoadResult<{ item: HomeworkItem }, { item: null }>

export async function loadHomeworkList(instituteId: Uuid | null): Promise<AdminListResult<HomeworkItem>> {
  return loadMappedList(
    instituteId,
    (id) => Promise.all([listHomework({ instituteId: id }), loadHomeworkLookups(id)]),
    ([homework, lookups]) => homeworkDtosToItems(homework, lookups),
    'Failed to load homework',
  )
}

export async function loadHomeworkDetail(instituteId: Uuid | null, homeworkId: Uuid): Promise<HomeworkResult> {
  const load = async (id: Uuid) => {
    requireUuid(homeworkId, 'homework_id')
    const [homework, lookups] = await Promise.all([getHomework(homeworkId), loadHomeworkLookups(id)])
    if (homework.instituteId !== id) {
      const message = 'Homework does not belong to the active institute'
      throw new ApiClientError({ status: 403, code: 'FORBIDDEN', message })
    }
    return { item: homeworkDtoToItem(homework, lookups) }
  }
  return loadForInstitute(instituteId, { item: null }, load, 'Failed to load homework detail')
}

export const homeworkQuery = instituteQuery(adminQueryKeys.homework, loadHomeworkList)
export const homeworkDetailQuery = recordQuery(adminQueryKeys.homework, (homeworkId, instituteId) =>
  loadHomeworkDetail(instituteId, homeworkId ?? ''),
)

export const useHomeworkListQuery = adminQueryHook(homeworkQuery)
export const useHomeworkDetailQuery = adminQueryHook(homeworkDetailQuery)
