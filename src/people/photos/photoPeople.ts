import { useQueryClient } from '@tanstack/react-query'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import { instituteEnabled, useAdminQuery } from '../../core/query/useAdminQuery.ts'
import { classDisplayLabel } from '../../core/tenant/classNames.ts'
import {
  keepPhotoLinks,
  listDriverPhotos,
  listStudentPhotos,
  listTeacherPhotos,
  type PersonPhotoDto,
  type PhotoKind,
} from '../../data/photos.ts'
import { photoListStaleTime } from '../../data/signedUrls.ts'

/** Whose photos: all of a kind, and of students those of one section. */
export interface PhotoGroup {
  kind: PhotoKind
  q: string
  classId: Uuid
  sectionId: Uuid
}

export const PHOTO_GROUPS: Record<PhotoKind, { label: string; things: string; empty: string }> = {
  teacher: { label: 'Staff / Teacher', things: 'staff', empty: 'No staff found.' },
  student: { label: 'Student', things: 'students', empty: 'No students in this section.' },
  driver: { label: 'Drivers', things: 'drivers', empty: 'No drivers found.' },
}

function photosOf(instituteId: Uuid, { kind, classId, sectionId, q }: PhotoGroup) {
  const request = { instituteId, q }
  switch (kind) {
    case 'teacher':
      return { queryKey: adminQueryKeys.photosTeachers(instituteId, q), read: () => listTeacherPhotos(request) }
    case 'driver':
      return { queryKey: adminQueryKeys.photosDrivers(instituteId, q), read: () => listDriverPhotos(request) }
    case 'student':
      return {
        queryKey: adminQueryKeys.photosStudents(instituteId, classId, sectionId, q),
        read: () => listStudentPhotos({ ...request, classId, sectionId }),
      }
  }
}

export function usePhotoPeople(instituteId: Uuid, group: PhotoGroup) {
  const client = useQueryClient()
  const { queryKey, read } = photosOf(instituteId, group)
  return useAdminQuery<PersonPhotoDto[]>({
    queryKey,
    async queryFn() {
      const people = await read()
      keepPhotoLinks(client, group.kind, people)
      return people
    },
    enabled: instituteEnabled(instituteId),
    staleTime: ({ state }) => photoListStaleTime(state.data ?? [], state.dataUpdatedAt),
    refetchOnReconnect: 'always',
  })
}

export function photoInitials(name: string): string {
  const [first = '?', second] = name.split(/\s+/).filter(Boolean)
  const letters = Array.from(first)
  return (second ? `${letters[0]}${Array.from(second)[0]}` : letters.slice(0, 2).join('')).toUpperCase()
}

/** "Class 5 · Sec ROSE" */
export function classSectionCaption(classLabel?: string | null, sectionLabel?: string | null): string {
  const section = sectionLabel?.trim().toUpperCase()
  const parts = [classDisplayLabel(classLabel) || classLabel?.trim(), section && `Sec ${section}`]
  return parts.filter(Boolean).join(' · ')
}

/** The line below the name. */
export function photoCaption(person: PersonPhotoDto): string {
  const { department, licenseNumber, phone, classLabel, sectionLabel, rollNo } = person
  const parts =
    rollNo === undefined
      ? [department ?? licenseNumber, phone]
      : [classSectionCaption(classLabel, sectionLabel), rollNo && `Roll ${rollNo}`]
  return parts.filter((part) => part?.trim()).join(' · ')
}
