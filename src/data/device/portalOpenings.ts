import { readJson } from '../../core/storage/storage.ts'

/** An opening as the admissions portal stores it. It has no id and refers to classes by name. */
export interface PortalOpening {
  instituteId?: string
  /** "Class 10" */
  name?: string
  grades?: string[]
  seatsAvailable?: number
}

/** Returns openings only if the portal runs on the same host, because the portal writes them to local storage. */
export function readPortalOpenings(): PortalOpening[] {
  const stored = readJson('ovk_admissions_openings')
  const isOpening = (entry: unknown): entry is PortalOpening => typeof entry === 'object' && entry !== null
  return Array.isArray(stored) ? stored.filter(isOpening) : []
}
