import { optionsOf } from '../../shell/kit/optionsOf.tsx'

/** For every select of a relationship. */
export const relationshipOptions = optionsOf([
  { value: 'mother', label: 'Mother' },
  { value: 'father', label: 'Father' },
  { value: 'guardian', label: 'Guardian' },
])
