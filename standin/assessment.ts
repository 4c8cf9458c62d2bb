import { events } from './assessment/events.ts'
import { exams } from './assessment/exams.ts'
import { marks } from './assessment/marks.ts'
import type { Api } from './kit/api.ts'

/** The calendar, the exams in it and their marks. */
export function assessment(api: Api) {
  events(api)
  exams(api)
  marks(api)
}
