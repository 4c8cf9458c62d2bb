import { useQueryClient } from '@tanstack/react-query'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import { instituteEnabled, useAdminQuery } from '../../core/query/useAdminQuery.ts'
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
