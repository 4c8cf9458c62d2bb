/*
 * Holds the texts shown for the methods, owners and scopes of attendance rules. Each list serves
 * as a set of options and as the source of a label function, so both show the same words.
 */
import type { AttendanceMethod, AttendanceOwner, AttendanceScope } from './attendanceConfig.ts'

export interface DescribedOption<Value extends string> {
  /**
   * The stored value, which must stay as it is in the configuration. The label and the description
   * can be reworded freely.
   */
  value: Value
  label: string
  description: string
}

/**
 * The type rejects an unknown method but does not notice a missing one, so a new method must be
 * added here by hand.
 */
export const ATTENDANCE_METHOD_OPTIONS: readonly DescribedOption<AttendanceMethod>[] = [
  { value: 'daily', label: 'Daily', description: 'One attendance mark for the entire school day' },
  {
    value: 'morning_first_period',
    label: 'Morning First',
    description: 'Single morning capture bound to the first timetable period (subject used for Current Period Teacher)',
  },
  {
    value: 'morning_afternoon',
    label: 'Morning+Afternoon First',
    description: 'Separate morning and afternoon session marks',
  },
  { value: 'period_wise', label: 'Every Period', description: 'Attendance marked for each timetable period' },
]

/**
 * The value "attendance_incharge" is labelled "Attendance Coordinator", so the label cannot be
 * derived from the value.
 */
export const ATTENDANCE_OWNER_OPTIONS: readonly DescribedOption<AttendanceOwner>[] = [
  { value: 'class_teacher', label: 'Class Teacher', description: 'Homeroom / class teacher takes attendance' },
  {
    value: 'current_period_teacher',
    label: 'Current Period Teacher',
    description: 'Subject teacher of each period (or first period for Morning First) takes attendance',
  },
  {
    value: 'attendance_incharge',
    label: 'Attendance Coordinator',
    description: 'Designated attendance coordinator takes attendance',
  },
]

export const ATTENDANCE_SCOPE_OPTIONS: readonly DescribedOption<AttendanceScope>[] = [
  { value: 'institute', label: 'Entire Institute', description: 'Same rules for the whole school' },
  { value: 'class', label: 'Class', description: 'Apply to selected class(es) only' },
  { value: 'section', label: 'Section', description: 'Apply to selected class · section(s) only' },
]

/**
 * Returns a function that finds the label of a value. It returns the value itself if the service has added the value
 * since this release.
 */
const labelsOf = (options: readonly DescribedOption<string>[]) => (value: string) =>
  options.find((option) => option.value === value)?.label ?? value

/**
 * For example, "period_wise" gives "Every Period", and an unlisted "weekly" would give "weekly".
 */
export const attendanceMethodLabel = labelsOf(ATTENDANCE_METHOD_OPTIONS)
export const attendanceOwnerLabel = labelsOf(ATTENDANCE_OWNER_OPTIONS)
export const attendanceScopeLabel = labelsOf(ATTENDANCE_SCOPE_OPTIONS)
