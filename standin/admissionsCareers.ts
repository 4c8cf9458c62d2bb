import { applications } from './admissionsCareers/applications.ts'
import { careers } from './admissionsCareers/careers.ts'
import { handoff } from './admissionsCareers/portals.ts'
import { programs } from './admissionsCareers/programs.ts'
import type { Api } from './kit/api.ts'

/** People who want to learn or to teach here. They apply in portals of their own. */
export function admissionsCareers(api: Api) {
  programs(api)
  applications(api)
  careers(api)
  handoff(api)
}
