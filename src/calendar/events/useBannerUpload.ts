import { useState } from 'react'
import { formatApiErrorMessage } from '../../core/api/error.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { uploadAsset } from '../../data/administration/assetWrites.ts'
import type { EventForm } from './eventForm.ts'

/**
 * Returns a function that uploads the banner and gives the event's image path: null for none, undefined for the
 * automatic banner.
 */
export function useBannerUpload(instituteId: Uuid) {
  /** Paths of uploaded images, so that saving the event again does not upload them twice. */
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
