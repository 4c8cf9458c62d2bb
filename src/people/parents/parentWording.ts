import type { ParentListItem } from '../../data/parents.ts'

/** "P-104 · Mother" */
export function parentSubtitle({ identityLabel, relationship }: ParentListItem): string {
  return [identityLabel.trim(), relationship || 'Guardian'].filter(Boolean).join(' · ')
}
