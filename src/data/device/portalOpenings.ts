import { readJson } from '../../core/storage.ts'

/** An opening as the admissions portal keeps it, without an id: classes are told by their names. */
export interface PortalOpening {
  instituteId?: string
  /** "Class 10" */
  name?: string
  grades?: string[]
  seatsAvailable?: number
}

/** There are some only where both applications share a host. Nothing here writes them. */
export function readPortalOpenings(): PortalOpening[] {
  const stored = readJson('ovk_admissions_openings')
  const isOpening = (entry: unknown): entry is PortalOpening => typeof entry === 'object' && entry !== null
  return Array.isArray(stored) ? stored.filter(isOpening) : []
}
