import type { QueryClient } from '@tanstack/react-query'
import { getAdminApiClient } from '../../core/api/admin.ts'
import { requireUuid } from '../../core/api/ids.ts'
import { withQuery } from '../../core/api/lists.ts'
import type { ActiveStatus, ClockTime, Uuid } from '../../core/api/wireTypes.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import { adminQueryHook, instituteQuery } from '../../core/query/useAdminQuery.ts'
import { byId } from '../byId.ts'
import {
  type ClassDto,
  classCatalogueQuery,
  classLabelForSection,
  listClassesAndSections,
  type SectionDto,
} from '../classes/classes.ts'
import { inClassOrder } from '../classes/classNames.ts'
import { clockLabel } from '../clockLabel.ts'
import { codeOrName, fallbackEntityLabel } from '../entityLabel.ts'
import { type AdminLoadResult, loadForInstitute, requireList } from '../loading.ts'

export interface TimetableSlotDto {
  id: Uuid
  instituteId: Uuid
  academicYearId: Uuid
  classId: Uuid
  sectionId: Uuid
  teacherAssignmentId: Uuid
  /** 1 Monday to 7 Sunday. */
  dayOfWeek: number
  /** From 1; breaks are not counted. */
  periodIndex: number
  startsAt: ClockTime
  endsAt: ClockTime
  room: string | null
  /** Active is published, inactive a draft. */
  status: ActiveStatus
}

export interface TimetableSlotItem extends TimetableSlotDto {
  classLabel: string
  sectionLabel: string
  /** "Mon" */
  dayLabel: string
}

export interface TimetableSectionSummary {
  sectionId: Uuid
  classLabel: string
  sectionLabel: string
  slotCount: number
  activeCount: number
  inactiveCount: number
  publishStatus: 'empty' | 'draft' | 'published'
}

export interface TimetableBundle {
  slots: TimetableSlotItem[]
  sections: TimetableSectionSummary[]
}

interface TimetableFilter {
  instituteId: Uuid
  academicYearId?: Uuid
  sectionId?: Uuid
  teacherId?: Uuid
}

export async function listTimetable(
  { instituteId, academicYearId, sectionId, teacherId }: TimetableFilter,
  client = getAdminApiClient(),
) {
  return client.get<TimetableSlotDto[]>(
    withQuery('/api/v1/timetable', {
      institute_id: requireUuid(instituteId, 'institute_id'),
      academic_year_id: academicYearId,
      section_id: sectionId,
      teacher_id: teacherId,
    }),
  )
}

const DAY_LABELS = ['Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat', 'Sun']

export function timetableSlotDtosToItems(
  slots: TimetableSlotDto[],
  sections: SectionDto[],
  classes: ClassDto[],
): TimetableSlotItem[] {
  requireList(slots, 'Timetable')
  const sectionsById = byId(sections)
  const classesById = byId(classes)
  return slots.map((slot) => {
    const section = sectionsById.get(slot.sectionId)
    return {
      ...slot,
      classLabel: section ? classLabelForSection(section, classesById) : fallbackEntityLabel(slot.classId, 'Class'),
      sectionLabel: codeOrName(section) || '—',
      dayLabel: DAY_LABELS[slot.dayOfWeek - 1] ?? `Day ${slot.dayOfWeek}`,
      startsAt: clockLabel(slot.startsAt),
      endsAt: clockLabel(slot.endsAt),
    }
  })
}

function summarizeTimetableSections(slots: TimetableSlotItem[]): TimetableSectionSummary[] {
  const summaries = new Map<Uuid, TimetableSectionSummary>()
  for (const { sectionId, classLabel, sectionLabel, status } of slots) {
    const known = summaries.get(sectionId)
    const slotCount = (known?.slotCount ?? 0) + 1
    const activeCount = (known?.activeCount ?? 0) + (status === 'active' ? 1 : 0)
    summaries.set(sectionId, {
      sectionId,
      classLabel: known?.classLabel ?? classLabel,
      sectionLabel: known?.sectionLabel ?? sectionLabel,
      slotCount,
      activeCount,
      inactiveCount: slotCount - activeCount,
      publishStatus: sectionPublishStatus(slotCount, activeCount),
    })
  }
  const place = ({ classLabel, sectionLabel }: TimetableSectionSummary) => `${classLabel}-${sectionLabel}`
  return [...summaries.values()].sort((a, b) => inClassOrder(place(a), place(b)))
}

function sectionPublishStatus(slotCount: number, activeCount: number) {
  if (slotCount === 0) return 'empty'
  return activeCount === slotCount ? 'published' : 'draft'
}

export function summarizeTimetablePublish(summaries: TimetableSectionSummary[]) {
  const count = (status: TimetableSectionSummary['publishStatus']) =>
    summaries.filter(({ publishStatus }) => publishStatus === status).length
  return {
    sectionCount: summaries.length,
    draftCount: count('draft'),
    publishedCount: count('published'),
    totalSlots: summaries.reduce((sum, { slotCount }) => sum + slotCount, 0),
  }
}

function buildTimetableBundle(
  slotRecords: TimetableSlotDto[],
  sections: SectionDto[],
  classes: ClassDto[],
): TimetableBundle {
  const slots = timetableSlotDtosToItems(slotRecords, sections, classes)
  return { slots, sections: summarizeTimetableSections(slots) }
}

type TimetableResult = AdminLoadResult<{ bundle: TimetableBundle }, { bundle: null }>

export async function loadTimetable(instituteId: Uuid | null): Promise<TimetableResult> {
  const load = async (id: Uuid) => {
    const [slots, { sections, classes }] = await Promise.all([
      listTimetable({ instituteId: id }),
      listClassesAndSections({ instituteId: id }),
    ])
    const bundle = buildTimetableBundle(slots, sections, classes)
    return bundle.slots.length > 0 ? { bundle } : null
  }
  return loadForInstitute(instituteId, { bundle: null }, load, 'Failed to load timetable slots')
}

export const timetableQuery = instituteQuery(adminQueryKeys.timetable, loadTimetable)
export const useTimetableReadQuery = adminQueryHook(timetableQuery)

/** Shows a saved slot at once, before all slots have been read again. */
export function showSlotFirst(cache: QueryClient, slot: TimetableSlotDto) {
  const catalogue = cache.getQueryData<Awaited<ReturnType<typeof listClassesAndSections>>>(
    classCatalogueQuery(slot.instituteId).queryKey,
  )
  if (!catalogue) return
  const shown = timetableSlotDtosToItems([slot], catalogue.sections, catalogue.classes)
  cache.setQueryData<TimetableResult>(timetableQuery(slot.instituteId).queryKey, (result) => {
    if (!result) return result
    const slots = [...(result.bundle?.slots ?? []).filter(({ id }) => id !== slot.id), ...shown]
    return { status: 'ready', errorMessage: null, bundle: { slots, sections: summarizeTimetableSections(slots) } }
  })
}
