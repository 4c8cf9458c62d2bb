/*
 * Registers the endpoints of the transport area on one `api`, module by module. Nothing is passed
 * from one call to the next; the modules work together through the records of the world that each
 * request brings with it.
 */
import type { Api } from './kit/api.ts'
import { transportAnalytics } from './transport/analytics.ts'
import { emergencies } from './transport/emergencies.ts'
import { transportEnrollments } from './transport/enrollments.ts'
import { dailyExceptions } from './transport/exceptions.ts'
import { fleet } from './transport/fleet.ts'
import { reviews } from './transport/reviews.ts'
import { routes } from './transport/routes.ts'
import { transportSettings } from './transport/settings.ts'
import { trips } from './transport/trips.ts'

/** Buses, drivers, routes and riders, and today's trips. */
export function transport(api: Api) {
  fleet(api)
  routes(api)
  transportEnrollments(api)
  reviews(api)
  transportSettings(api)
  trips(api)
  dailyExceptions(api)
  emergencies(api)
  transportAnalytics(api)
}
