/*
 * Describes photos as they travel for students, teachers and drivers: a stored path, plus a signed
 * link that is valid until a given time. Reading and uploading share the same names for the link
 * and its end.
 */
import type { IsoTime, Uuid } from '../core/api/wireTypes.ts'

export type PhotoKind = 'student' | 'teacher' | 'driver'

/** A person with the photo, or without one. */
export interface PersonPhotoDto {
  id: Uuid
  displayName: string
  phone: string | null
  photoAssetPath: string | null
  photoSignedUrl: string | null
  photoExpiresAt: IsoTime | null
  /** Teachers. */
  department?: string | null
  /** Drivers. */
  licenseNumber?: string | null
  /** Students. */
  classLabel?: string | null
  sectionLabel?: string | null
  rollNo?: string | null
}

/**
 * Neither field can be null here, unlike in `PersonPhotoDto`, where a person may have no photo.
 */
export interface SignedPhotoDto {
  photoSignedUrl: string
  photoExpiresAt: IsoTime
}

export interface PhotoUploadResultDto extends SignedPhotoDto {
  person: { id: Uuid }
  photoAssetPath: string
}
