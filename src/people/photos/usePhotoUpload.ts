import { useQueryClient } from '@tanstack/react-query'
import { useState } from 'react'
import { formatApiErrorMessage } from '../../core/api/error.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { adminModulePrefix, adminQueryKeys } from '../../core/query/keys.ts'
import {
  type PersonPhotoDto,
  type PhotoKind,
  type PhotoUploadResultDto,
  type SignedPhotoDto,
  uploadDriverPhoto,
  uploadStudentPhoto,
  uploadTeacherPhoto,
} from '../../data/people/photos.ts'
import { useToast } from '../../shell/toast/useToast.ts'
import { useWrite } from '../../shell/writes/useWrite.ts'
import {
  PhotoCaptureCancelledError,
  PhotoPermissionDeniedError,
  type PhotoSource,
  pickPhotoFromGallery,
  takePhoto,
} from './photoSources.ts'

/** The photo being taken or uploaded. */
export interface PendingPhoto {
  personId: Uuid
  source: PhotoSource
}

const UPLOAD_FAILED = 'Upload failed'
const UPLOADS = { teacher: uploadTeacherPhoto, student: uploadStudentPhoto, driver: uploadDriverPhoto }

/** Takes or picks a photo and uploads it, one at a time for the whole page. */
export function usePhotoUpload(instituteId: Uuid) {
  const cache = useQueryClient()
  const toast = useToast()
  const { write } = useWrite('photos')
  const [pending, setPending] = useState<PendingPhoto | null>(null)
  const [status, setStatus] = useState<string | null>(null)

  /** Shows the new photo everywhere immediately, before the lists refetch. */
  function show(kind: PhotoKind, { person, ...photo }: PhotoUploadResultDto) {
    const { photoSignedUrl, photoExpiresAt } = photo
    cache.setQueryData<SignedPhotoDto>(adminQueryKeys.photosSignedUrl(kind, person.id), {
      photoSignedUrl,
      photoExpiresAt,
    })
    cache.setQueriesData<PersonPhotoDto[]>({ queryKey: adminModulePrefix(instituteId, 'photos') }, (people) =>
      people?.map((row) => (row.id === person.id ? { ...row, ...photo } : row)),
    )
  }

  async function upload(source: PhotoSource, kind: PhotoKind, { id, displayName }: PersonPhotoDto) {
    async function send() {
      setPending({ personId: id, source })
      setStatus(source === 'camera' ? 'Opening camera…' : 'Opening gallery…')
      const file = await (source === 'camera' ? takePhoto() : pickPhotoFromGallery())
      setStatus('Uploading photo…')
      show(kind, await UPLOADS[kind](id, file))
    }
    await write(send, {
      done: `Photo updated for ${displayName}`,
      failed: UPLOAD_FAILED,
      close: () => setStatus('Photo saved'),
      isErrorShown,
    })
    setPending(null)
  }

  function isErrorShown(error: unknown) {
    const isRefused = error instanceof PhotoPermissionDeniedError
    const isCancelled = error instanceof PhotoCaptureCancelledError
    if (isRefused) {
      toast('Camera permission denied. Enable Camera for Tavrin Admin in device Settings, then try again.', 'error')
      setStatus('Camera permission denied — open device Settings to enable')
    } else setStatus(isCancelled ? null : formatApiErrorMessage(error, UPLOAD_FAILED))
    return isRefused || isCancelled
  }

  return { pending, status, clearStatus: () => setStatus(null), upload }
}
