import type { DateKey } from '../core/format/dates.ts'
import { createClientDataStore } from '../core/storage/clientStore.ts'
import { getInstituteScope, TENANT_CHANGED_EVENT } from '../core/tenant/scope.ts'
import { isGoodFriday, isSecondSaturday, isSunday } from '../data/assessment/examDays.ts'
import { festivalLabel } from './festivals.ts'

export const HOLIDAY_RULE_CHECKLIST = [
  { id: 'sundays', label: 'Sundays', hint: 'Every Sunday is a holiday' },
  { id: 'secondSaturdays', label: 'Second Saturdays', hint: 'The second Saturday of each month' },
  { id: 'goodFridays', label: 'Good Fridays', hint: 'Good Friday each year' },
  {
    id: 'festivals',
    label: 'Festivals',
    hint: 'Ugadi, Sankranti, Vinayaka Chaviti, Dasara, Diwali, plus national holidays',
  },
] as const

export type HolidayRules = Record<(typeof HOLIDAY_RULE_CHECKLIST)[number]['id'], boolean>

/** Each rule is on unless it was switched off. */
const normalizeHolidayRules = (stored: unknown) =>
  Object.fromEntries(
    HOLIDAY_RULE_CHECKLIST.map(({ id }) => [id, (stored as Partial<HolidayRules> | null)?.[id] !== false]),
  ) as HolidayRules

/** The service does not store these rules, so each device keeps its own. */
const store = createClientDataStore<HolidayRules>({
  storageKey: () => `tavrin.admin.calendarHolidayRules.v1.${getInstituteScope()}`,
  eventName: 'tavrin-calendar-holiday-rules-changed',
  seed: () => normalizeHolidayRules(null),
  normalize: normalizeHolidayRules,
  externalEvents: [TENANT_CHANGED_EVENT],
})

export const useHolidayRules = store.useSnapshot
export const saveHolidayRules = store.set

/**
 * Name of the holiday by rule on this day; null if there is none. A festival's name takes priority over the weekday's.
 */
export function ruleHolidayLabel(date: DateKey, rules: HolidayRules): string | null {
  const festival = rules.festivals && festivalLabel(date)
  if (festival) return festival
  if (rules.goodFridays && isGoodFriday(date)) return 'Good Friday'
  if (rules.secondSaturdays && isSecondSaturday(date)) return 'Second Saturday'
  return rules.sundays && isSunday(date) ? 'Sunday' : null
}
