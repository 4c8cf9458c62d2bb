import type { AudienceScope } from '../../core/api/wireTypes.ts'
import {
  type AudienceFields,
  type ClassScope,
  type ClassSectionAudienceInput,
  type ClassSectionAudienceOption,
  isClassSectionAudienceValid,
  resolveClassSectionAudience,
} from './audience.ts'

const AUDIENCE_SCOPES = {
  All: 'all',
  Students: 'students',
  Parents: 'parents',
  Teachers: 'teachers',
  Classes: 'classes',
} as const satisfies Record<string, AudienceScope>

export type Audience = keyof typeof AUDIENCE_SCOPES
export const AUDIENCES = Object.keys(AUDIENCE_SCOPES) as Audience[]

/** The audience fields of a form. */
export interface AudienceChoice {
  audience: Audience
  classScope: ClassScope
  sectionKeys: string[]
}

export const EVERYBODY: AudienceChoice = { audience: 'All', classScope: 'selected', sectionKeys: [] }

const inputOf = (
  { audience, classScope, sectionKeys }: AudienceChoice,
  options: readonly ClassSectionAudienceOption[],
): ClassSectionAudienceInput => ({
  visibilityIsClasses: audience === 'Classes',
  classScope,
  selectedKeys: sectionKeys,
  options,
  baseAudienceScope: AUDIENCE_SCOPES[audience],
  baseAudienceLabel: audience,
})

export const audienceError = (choice: AudienceChoice) =>
  !isClassSectionAudienceValid(inputOf(choice, [])) && 'Choose the class.'

/** Returns the audience fields to save. Throws an error with a message for the user if the audience is invalid. */
export function audienceFields(choice: AudienceChoice, options: readonly ClassSectionAudienceOption[]): AudienceFields {
  const resolved = resolveClassSectionAudience(inputOf(choice, options))
  if (!resolved.ok) throw new Error(resolved.error)
  return resolved.fields
}

/** Restores the form's choice from a saved record. */
export function audienceChoiceOf({ audienceScope, audienceLabel, sectionId }: Omit<AudienceFields, 'classId'>) {
  const audience = AUDIENCES.find((name) => AUDIENCE_SCOPES[name] === audienceScope) ?? 'All'
  const isAllClasses = audienceScope === 'all' && audienceLabel.startsWith('Classes')
  const choice: AudienceChoice = isAllClasses
    ? { audience: 'Classes', classScope: 'all', sectionKeys: [] }
    : { ...EVERYBODY, audience, sectionKeys: sectionId ? [sectionId] : [] }
  return choice
}
