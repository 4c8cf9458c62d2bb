import type { ParentDto, ParentLinkDto } from '../../src/data/parents.ts'

export type Parent = Omit<ParentDto, 'links'>

/** A parent and a student. Each sees the other through it. */
export type ParentLink = ParentLinkDto & { instituteId: string; parentId: string }
