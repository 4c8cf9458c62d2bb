import type { ParentListItem } from '../../data/people/parents.ts'
import { optionsOf } from '../../shell/kit/fields/optionsOf.tsx'

/** "P-104 · Mother" */
export function parentSubtitle({ identityLabel, relationship }: ParentListItem): string {
  return identityLabel ? `${identityLabel} · ${relationship}` : relationship
}

export const relationshipOptions = optionsOf([
  { value: 'mother', label: 'Mother' },
  { value: 'father', label: 'Father' },
  { value: 'guardian', label: 'Guardian' },
])
