import { isConflictError } from '../../core/api/error.ts'
import { isSameText } from '../../core/format/searchText.ts'
import type { SubjectListItem } from '../../data/academics/subjects.ts'
import { getDefaultSubjectOptions, type SubjectOption } from '../../data/device/subjectOptions.ts'

/** Default number of periods per week. */
export const USUAL_PERIODS = 5

export const nameErrors = ({ name, code }: { name: string; code: string }) => ({
  name: !name.trim() && 'Enter the name of the subject.',
  code: !code.trim() && 'Enter a code.',
})

/** Turns a conflict into a message for the user. Subjects may share a name, but not a code. */
export async function explainConflict<Result>(saving: Promise<Result>): Promise<Result> {
  try {
    return await saving
  } catch (error) {
    throw isConflictError(error) ? new Error('subject is already exists') : error
  }
}

/** The default subjects whose codes are not taken. */
export const freeSubjectOptions = (known: readonly SubjectListItem[]): SubjectOption[] =>
  getDefaultSubjectOptions().filter((option) => !known.some(({ code }) => isSameText(code, option.code)))

/** The first option whose name the institute does not have yet. */
export const nextSubject = (options: readonly SubjectOption[], known: readonly SubjectListItem[]) =>
  options.find((option) => !known.some(({ name }) => isSameText(name, option.name)))

/** Returns the new name with its usual code, or with the present code if the user has typed a different one. */
export function withNewName(
  { name, code }: { name: string; code: string },
  next: string,
  options: readonly SubjectOption[],
) {
  const usualCode = (text: string) => options.find((option) => isSameText(option.name, text))?.code ?? ''
  return { name: next, code: code === usualCode(name) ? usualCode(next) : code }
}
