/*
 * Registers the academic routes by handing the one api object to each area's function in turn;
 * nothing is returned or kept here, so every effect lies in those calls.
 */
import { classes } from './academics/classes.ts'
import { enrollments } from './academics/enrollments.ts'
import { retention } from './academics/retention.ts'
import { subjects } from './academics/subjects.ts'
import { timetable } from './academics/timetable.ts'
import { transfers } from './academics/transfers.ts'
import { academicYears } from './academics/years.ts'
import type { Api } from './kit/api.ts'

/** Academic years, classes, subjects, enrollments and the timetable. */
export function academics(api: Api) {
  academicYears(api)
  classes(api)
  enrollments(api)
  retention(api)
  transfers(api)
  subjects(api)
  timetable(api)
}
