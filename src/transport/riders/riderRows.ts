/*
 * Decides which riders the enrollments page shows and which choices its filter menu offers. The
 * value "all" switches a filter off, and the filters that are on must all match. Riders have no
 * bus of their own here: a bus is translated into the routes it drives. The choices use ids as
 * values and names as labels, so riderRows can compare ids even where names repeat.
 */
import { searchFor } from '../../core/format/searchText.ts'
import { classFilterChoices, type FilterChoice, sectionFilterChoices } from '../../data/classes/classFilters.ts'
import { normalizeClassKey, sectionKey } from '../../data/classes/classNames.ts'
import type { ClassOption } from '../../data/classes/classOptions.ts'
import type { TransportEnrollmentItem } from '../../data/transport/transportEnrollments.ts'
import type { TransportRouteItem } from '../../data/transport/transportRoutes.ts'
import { type FilterGroup, listFilters } from '../../shell/kit/filters/filterGroups.ts'
import type { TransportSnapshot } from '../snapshot.ts'

/** The default filters, named as in the page's URL. */
export const RIDER_FILTERS = { q: '', route: 'all', bus: 'all', class: 'all', section: 'all' }
export type RiderFilters = typeof RIDER_FILTERS

/**
 * Just the two fields the check reads, so it works on anything that carries these labels.
 */
type Level = Pick<TransportEnrollmentItem, 'classLabel' | 'sectionLabel'>

/** Returns a function that checks class and section, regardless of how their names are written. */
const isInSection =
  ({ class: level, section }: Pick<RiderFilters, 'class' | 'section'>) =>
  ({ classLabel, sectionLabel }: Level) =>
    (level === 'all' || normalizeClassKey(classLabel) === normalizeClassKey(level)) &&
    (section === 'all' || sectionKey(sectionLabel) === sectionKey(section))

/** The riders that match the filters. A bus without a route matches every rider. */
export function riderRows(
  riders: readonly TransportEnrollmentItem[],
  routes: readonly TransportRouteItem[],
  filters: RiderFilters,
) {
  const isFound = searchFor(filters.q)
  const isInClass = isInSection(filters)
  // The ids of the routes this bus drives. For the bus "van" in the tests, that is just "north-2",
  // so Dev remains. With "all", no vehicle id matches and the set stays empty, which lets every
  // rider pass below.
  const ofBus = new Set(routes.filter(({ vehicleId }) => vehicleId === filters.bus).map(({ id }) => id))
  return riders.filter(
    (rider) =>
      (filters.route === 'all' || rider.routeId === filters.route) &&
      (ofBus.size === 0 || ofBus.has(rider.routeId)) &&
      isInClass(rider) &&
      isFound([rider.studentName, rider.studentClass, rider.routeName, rider.pickupStopName, rider.dropStopName]),
  )
}

/** The routes to choose from, labelled such as "North · BUS-02", because two routes can have the same name. */
export const routeChoices = ({ routes, vehicles }: TransportSnapshot): FilterChoice[] =>
  routes.map(({ id, name, vehicleId }) => {
    // A route may have no vehicle, or one that is not in the snapshot. Its label is then the name
    // alone.
    const bus = vehicles.find((vehicle) => vehicle.id === vehicleId)
    return { value: id, label: bus ? `${name} · ${bus.vehicleNumber}` : name }
  })

export function riderFilterGroups(
  snapshot: TransportSnapshot,
  classOptions: readonly ClassOption[],
  filters: RiderFilters,
  setFilters: (changes: Partial<RiderFilters>) => void,
): FilterGroup[] {
  // Binds the current filters and the setter once, so that each group below needs just its key,
  // texts and choices.
  const list = listFilters(filters, setFilters)
  const buses = snapshot.vehicles.map(({ id, vehicleNumber }) => ({ value: id, label: vehicleNumber }))
  return [
    list('route', 'Route', 'All routes', routeChoices(snapshot)),
    list('bus', 'Bus', 'All buses', buses),
    {
      ...list('class', 'Class', 'All classes', classFilterChoices(classOptions)),
      // Must come after the spread, to replace the onChange from there. The section is reset in
      // the same change because its choices depend on the class: going from class 10, section B,
      // to a class without a B would otherwise leave an empty list.
      onChange: (value) => setFilters({ class: value, section: 'all' }),
    },
    list('section', 'Section', 'All sections', sectionFilterChoices(classOptions, filters.class)),
  ]
}
