import { components } from './fees/components.ts'
import { concessions } from './fees/concessions.ts'
import { payments } from './fees/payments.ts'
import { plans } from './fees/plans.ts'
import type { Api } from './kit/api.ts'

/** Fee plans with their components and concessions, and payments. */
export function fees(api: Api) {
  plans(api)
  components(api)
  concessions(api)
  payments(api)
}
