import { type QueryClient, useQuery } from '@tanstack/react-query'
import { getAdminApiClient } from '../../core/api/admin.ts'
import { UPLOAD_TIMEOUT_MS } from '../../core/api/client.ts'
import { requireUuid } from '../../core/api/ids.ts'
import { withQuery } from '../../core/api/lists.ts'
import type { IsoTime, Uuid } from '../../core/api/wireTypes.ts'
import { requestedWord, searchFor } from '../../core/format/searchText.ts'
import { adminQueryClient } from '../../core/query/client.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import { type AdminQuery, instituteEnabled } from '../../core/query/useAdminQuery.ts'
import { rightTime } from '../../core/timing/clock.ts'
import { isSignedUrlUsable, photoListStaleTime, shouldReplaceSignedUrl, signedUrlStaleTime } from '../signedUrls.ts'

export type PhotoKind = 'student' | 'teacher' | 'driver'

/** A person in the list of photos, with or without a photo. */
export interface PersonPhotoDto {
  id: Uuid
  displayName: string
  phone: string | null
  photoAssetPath: string | null
  photoSignedUrl: string | null
  photoExpiresAt: IsoTime | null
  /** Teachers only. */
  department?: string | null
  /** Drivers only. */
  licenseNumber?: string | null
  /** The class, section and roll number are only set for students. */
  classLabel?: string | null
  sectionLabel?: string | null
  rollNo?: string | null
}

export interface SignedPhotoDto {
  photoSignedUrl: string
  photoExpiresAt: IsoTime
}

export interface PhotoUploadResultDto extends SignedPhotoDto {
  person: { id: Uuid }
  photoAssetPath: string
}

interface PhotosRequest {
  instituteId: Uuid
  q?: string
}

async function listPhotos(
  people: string,
  { instituteId, q }: PhotosRequest,
  group: object,
  client = getAdminApiClient(),
) {
  const institute_id = requireUuid(instituteId, 'institute_id')
  const path = withQuery(`/api/v1/photos/${people}`, { institute_id, ...group, q: requestedWord(q) })
  const isFound = searchFor(q)
  const answer = await client.get<PersonPhotoDto[]>(path)
  return answer
    .map((person) => ({ ...person, displayName: person.displayName?.trim() || '—' }))
    .filter(({ displayName }) => isFound([displayName]))
}

async function listTeacherPhotos(request: PhotosRequest, client = getAdminApiClient()) {
  return listPhotos('teachers', request, {}, client)
}

async function listDriverPhotos(request: PhotosRequest, client = getAdminApiClient()) {
  return listPhotos('drivers', request, {}, client)
}

async function listStudentPhotos(
  { classId, sectionId, ...request }: PhotosRequest & { classId: Uuid; sectionId: Uuid },
  client = getAdminApiClient(),
) {
  return listPhotos('students', request, { class_id: classId.trim(), section_id: sectionId.trim() }, client)
}

async function uploadPhoto(people: string, personId: Uuid, file: Blob, client = getAdminApiClient()) {
  const form = new FormData()
  form.append('file', file)
  const path = `/api/v1/photos/${people}/${requireUuid(personId, 'id')}`
  return client.uploadForm<PhotoUploadResultDto>(path, form, { timeoutMs: UPLOAD_TIMEOUT_MS })
}

export const uploadTeacherPhoto = (teacherId: Uuid, file: Blob) => uploadPhoto('teachers', teacherId, file)
export const uploadDriverPhoto = (driverId: Uuid, file: Blob) => uploadPhoto('drivers', driverId, file)
export const uploadStudentPhoto = (studentId: Uuid, file: Blob) => uploadPhoto('students', studentId, file)

async function getPhotoSignedUrl(kind: PhotoKind, personId: Uuid, client = getAdminApiClient()) {
  return client.get<SignedPhotoDto>(withQuery('/api/v1/photos/signed-url', { kind, id: personId.trim() }))
}

/** Caches the links of a photo list, so that avatars elsewhere need no request. */
function keepPhotoLinks(client: QueryClient, kind: PhotoKind, people: PersonPhotoDto[]) {
  for (const { id, photoSignedUrl: nextUrl, photoExpiresAt: nextExpiresAt } of people) {
    const key = adminQueryKeys.photosSignedUrl(kind, id)
    const cached = client.getQueryData<SignedPhotoDto>(key)
    const links = { cachedUrl: cached?.photoSignedUrl, cachedExpiresAt: cached?.photoExpiresAt, nextUrl, nextExpiresAt }
    if (shouldReplaceSignedUrl(links)) {
      client.setQueryData(key, { photoSignedUrl: nextUrl, photoExpiresAt: nextExpiresAt })
    }
  }
}

/** Which photos to list: `q` searches by name; class and section only apply to students. */
export interface PhotoGroup {
  q: string
  classId: Uuid
  sectionId: Uuid
}

function photosOf(instituteId: Uuid, kind: PhotoKind, { q, classId, sectionId }: PhotoGroup) {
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

const EVERYBODY: PhotoGroup = { q: '', classId: '', sectionId: '' }

export function photoPeopleQuery(
  instituteId: Uuid,
  kind: PhotoKind,
  group: PhotoGroup = EVERYBODY,
): AdminQuery<PersonPhotoDto[]> {
  const { queryKey, read } = photosOf(instituteId, kind, group)
  return {
    queryKey,
    async queryFn() {
      const people = await read()
      keepPhotoLinks(adminQueryClient(), kind, people)
      return people
    },
    enabled: instituteEnabled(instituteId),
    staleTime: ({ state }) => photoListStaleTime(state.data ?? [], rightTime(state.dataUpdatedAt)),
    refetchOnReconnect: 'always',
  }
}

const isUsable = (link: SignedPhotoDto | undefined) => isSignedUrlUsable(link?.photoSignedUrl, link?.photoExpiresAt)

/** Whether the photo can be shown at once. */
export const hasPhotoLink = (client: QueryClient, kind: PhotoKind, personId: Uuid) =>
  isUsable(client.getQueryData<SignedPhotoDto>(adminQueryKeys.photosSignedUrl(kind, personId)))

/**
 * Returns the URL of a link, or null if the link has expired. Checked only when a link arrives or the component mounts,
 * because a picture stays visible after its link expires.
 */
const usableUrl = (link: SignedPhotoDto) => (isUsable(link) ? link.photoSignedUrl : null)

/** URL of a person's photo, or null. Sends no request for a person without a stored photo. */
export function usePersonPhotoUrl(
  kind: PhotoKind,
  personId: Uuid | null | undefined,
  photoAssetPath: string | null | undefined,
  { enabled = true }: { enabled?: boolean } = {},
): { data: string | null } {
  const id = personId?.trim() ?? ''
  const hasPhoto = id !== '' && Boolean(photoAssetPath?.trim())
  const { data: url = null } = useQuery({
    queryKey: adminQueryKeys.photosSignedUrl(kind, id),
    queryFn: () => getPhotoSignedUrl(kind, id),
    select: usableUrl,
    enabled: enabled && hasPhoto,
    staleTime: ({ state }) => signedUrlStaleTime(state.data?.photoExpiresAt, rightTime(state.dataUpdatedAt)),
    // Do not refetch a link that still works.
    refetchOnMount: ({ state }) => (isUsable(state.data) ? false : 'always'),
  })
  return { data: hasPhoto ? url : null }
}
