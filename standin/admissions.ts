import { applications } from './admissions/applications.ts'
import { careers } from './admissions/careers.ts'
import { handoff } from './admissions/portals.ts'
import { programs } from './admissions/programs.ts'
import type { Api } from './kit/api.ts'

/** Applications of students and job candidates, who apply in separate portals. */
export function admissions(api: Api) {
  programs(api)
  applications(api)
  careers(api)
  handoff(api)
}
