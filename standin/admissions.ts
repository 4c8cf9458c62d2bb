import { applications } from './admissions/applications.ts'
import { careers } from './admissions/careers.ts'
import { handoff } from './admissions/portals.ts'
import { programs } from './admissions/programs.ts'
import type { Api } from './kit/api.ts'

/** People who want to learn or to teach here. They apply in portals of their own. */
export function admissions(api: Api) {
  programs(api)
  applications(api)
  careers(api)
  handoff(api)
}
