import { useState } from 'react'
import { formatApiErrorMessage } from '../../core/api/error.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { uploadAsset } from '../../data/assetWrites.ts'
import type { EventForm } from './eventForm.ts'

/** Answers what an event is saved with: the path of its image, null for none, undefined for the automatic one. */
export function useBannerUpload(instituteId: Uuid) {
  /** A second try to save the event must not store the image twice. */
  const [paths] = useState(() => new Map<File, string>())

  return async ({ banner, bannerImage: file }: EventForm) => {
    if (banner !== 'upload' || !file) return banner === 'none' ? null : undefined
    try {
      const path =
        paths.get(file) ??
        (await uploadAsset({ instituteId, purpose: 'general', file, visibility: 'institute' })).objectPath
      paths.set(file, path)
      return path
    } catch (error) {
      throw new Error(
        `Event not saved because the banner could not be uploaded: ${formatApiErrorMessage(error, 'try again')}`,
      )
    }
  }
}
