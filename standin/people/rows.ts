import type { ParentDto, ParentLinkDto } from '../../src/data/people/parents.ts'

export type Parent = Omit<ParentDto, 'links'>

/** Links a parent with a student. */
export type ParentLink = ParentLinkDto & { instituteId: string; parentId: string }
