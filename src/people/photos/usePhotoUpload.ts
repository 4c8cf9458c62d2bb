import { useQueryClient } from '@tanstack/react-query'
import { useState } from 'react'
import { formatApiErrorMessage } from '../../core/api/error.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { refreshChanged } from '../../core/query/invalidate.ts'
import { adminModulePrefix, adminQueryKeys } from '../../core/query/keys.ts'
import {
  type PersonPhotoDto,
  type PhotoKind,
  type PhotoUploadResultDto,
  type SignedPhotoDto,
  uploadDriverPhoto,
  uploadStudentPhoto,
  uploadTeacherPhoto,
} from '../../data/photos.ts'
import { useToast } from '../../shell/toast/useToast.ts'
import {
  PhotoCaptureCancelledError,
  PhotoPermissionDeniedError,
  type PhotoSource,
  pickPhotoFromGallery,
  takePhoto,
} from './photoSources.ts'

/** The photo that is on its way. */
export interface PendingPhoto {
  personId: Uuid
  source: PhotoSource
}

const UPLOADS = { teacher: uploadTeacherPhoto, student: uploadStudentPhoto, driver: uploadDriverPhoto }

/** Gets a photo from the camera or the gallery and stores it: one at a time, for the whole page. */
export function usePhotoUpload(instituteId: Uuid) {
  const cache = useQueryClient()
  const toast = useToast()
  const [pending, setPending] = useState<PendingPhoto | null>(null)
  const [status, setStatus] = useState<string | null>(null)

  /** At once, and everywhere: the lists follow when they are read again. */
  function show(kind: PhotoKind, { person, ...photo }: PhotoUploadResultDto) {
    const { photoSignedUrl, photoExpiresAt } = photo
    cache.setQueryData<SignedPhotoDto>(adminQueryKeys.photosSignedUrl(kind, person.id), {
      photoSignedUrl,
      photoExpiresAt,
    })
    cache.setQueriesData<PersonPhotoDto[]>({ queryKey: adminModulePrefix(instituteId, 'photos') }, (people) =>
      people?.map((row) => (row.id === person.id ? { ...row, ...photo } : row)),
    )
    void refreshChanged(cache, { instituteId, changes: ['photos'] })
  }

  async function upload(source: PhotoSource, kind: PhotoKind, { id, displayName }: PersonPhotoDto) {
    setPending({ personId: id, source })
    setStatus(source === 'camera' ? 'Opening camera…' : 'Opening gallery…')
    try {
      const file = await (source === 'camera' ? takePhoto() : pickPhotoFromGallery())
      setStatus('Uploading photo…')
      show(kind, await UPLOADS[kind](id, file))
      setStatus('Photo saved')
      toast(`Photo updated for ${displayName}`, 'success')
    } catch (error) {
      setStatus(failed(error))
    } finally {
      setPending(null)
    }
  }

  function failed(error: unknown): string | null {
    if (error instanceof PhotoCaptureCancelledError) return null
    if (error instanceof PhotoPermissionDeniedError) {
      toast('Camera permission denied. Enable Camera for Tavrin Admin in device Settings, then try again.', 'error')
      return 'Camera permission denied — open device Settings to enable'
    }
    const message = formatApiErrorMessage(error, 'Upload failed')
    toast(message, 'error')
    return message
  }

  return { pending, status, clearStatus: () => setStatus(null), upload }
}
