/*
 * Stores alert rules and checks them against the school's current records on request. An
 * evaluation takes the active rules of one institute, lets `findingOf` turn each into a text or
 * null, and saves a fire for a rule that has a finding and no unhandled fire yet. Resolving a fire
 * marks it as handled, which takes it off the open list and lets its rule fire again. The rules
 * themselves are managed through `resource`, whose body description limits `iconKey` to the keys
 * that `findingOf` knows.
 */
import type { AlertFireDto, AlertRuleDto } from '../../src/data/notifications/alertRules.ts'
import { isOpen } from '../attendance/complaints.ts'
import type { Api } from '../kit/api.ts'
import { flag, list, nullable, object, oneOf, optional, orElse, text, whole } from '../kit/body.ts'
import { newId } from '../kit/ids.ts'
import { groupedBy } from '../kit/lists.ts'
import { resource } from '../kit/resource.ts'
import { addDays, today } from '../kit/time.ts'
import type { World } from '../world.ts'

/**
 * The stored form of a fire. `openFires` copies out the four shown fields, so these three stay on
 * the server.
 */
export interface AlertFire extends AlertFireDto {
  instituteId: string
  ruleId: string
  isHandled: boolean
}

const clock = new Intl.DateTimeFormat('en-IN', {
  day: 'numeric',
  month: 'short',
  hour: 'numeric',
  minute: '2-digit',
  timeZone: 'Asia/Kolkata',
})
/**
 * The default is evaluated at each call, so a call without an argument formats the current moment,
 * in Indian time whatever the time zone of the server.
 */
export const fireTime = (time = Date.now()) => clock.format(time)

const DEFAULT_THRESHOLD_PCT = 75

/**
 * Zero gives null rather than "0 …", and `findingOf` passes that null on as "the rule does not
 * apply". A count of 1 takes `one`, and larger counts take `many`.
 */
const counted = (count: number, one: string, many: string) =>
  count > 0 ? `${count} ${count === 1 ? one : many}` : null

/** Number of sections whose attendance over the last 30 days is below the threshold. */
function weakSections(world: World, instituteId: string, thresholdPct: number): number {
  const since = addDays(today(), -30)
  // Only submitted registers count, and the comparison is strict, so the day exactly 30 days back
  // is left out.
  const registers = world.attendanceRegisters
    .where({ instituteId, status: 'submitted' })
    .filter(({ attendanceDate }) => attendanceDate > since)
  return [...groupedBy(registers, ({ sectionId }) => sectionId).values()].filter((ofSection) => {
    // The marks of all registers of a section are pooled before the share is taken, so a day with
    // more marks weighs more. Any status other than `present` lowers the share. With a threshold
    // of 75, 22 present of 30 marks is 73.3 % and counts as weak, while 24 of 32 is exactly 75 %
    // and does not. A section without marks is never weak.
    const marks = ofSection.flatMap((register) => register.marks)
    const present = marks.filter(({ status }) => status === 'present').length
    return marks.length > 0 && (present / marks.length) * 100 < thresholdPct
  }).length
}

/** The reason why a rule applies now, as text, or null when it does not. */
function findingOf(world: World, { instituteId, iconKey, config }: AlertRuleDto): string | null {
  const here = { instituteId }
  const complaints = world.complaints.where(here).filter(isOpen)
  // The icon key, not the rule's name, selects the check. A key added to the route's list needs a
  // case here too, since without one the result would be undefined and evaluation would see no
  // finding.
  switch (iconKey) {
    case 'complaint': {
      const pressing = complaints.filter(({ priority }) => priority === 'high').length
      return counted(pressing, 'open complaint of high priority', 'open complaints of high priority')
    }
    case 'warning':
      return counted(complaints.length, 'open complaint', 'open complaints')
    case 'attendance': {
      // `??` falls back only when no threshold is set, so a configured 0 stays 0.
      const threshold = config.thresholdPct ?? DEFAULT_THRESHOLD_PCT
      const weak = weakSections(world, instituteId, threshold)
      return counted(weak, `section below ${threshold} %`, `sections below ${threshold} %`)
    }
    case 'security': {
      const open = world.transportEmergencies.where(here).filter(({ status }) => status !== 'resolved').length
      return counted(open, 'open emergency on the road', 'open emergencies on the road')
    }
    case 'emergency': {
      const since = addDays(today(), -14)
      const recent = world.schoolAlerts
        .where({ ...here, severity: 'emergency' })
        .filter(({ createdAt }) => createdAt >= since).length
      return counted(recent, 'emergency alert in two weeks', 'emergency alerts in two weeks')
    }
  }
}

function openFires(world: World, instituteId: string): AlertFireDto[] {
  const open = world.alertFires.where({ instituteId, isHandled: false })
  return open.map(({ id, title, detail, at }) => ({ id, title, detail, at }))
}

export function alertRules(api: Api) {
  api.get('/alert-rules/fires', (call) => openFires(call.world, call.institute()))

  api.patch('/alert-rules/fires/:id/resolve', (call) => {
    call.world.alertFires.change(call.record(call.world.alertFires).id, { isHandled: true })
  })

  api.post('/alert-rules/evaluate', (call) => {
    const { world } = call
    const instituteId = call.institute()
    for (const rule of world.alertRules.where({ instituteId, active: true })) {
      const detail = findingOf(world, rule)
      // An unhandled fire blocks another one for the same rule, so repeated evaluations do not
      // pile up copies. Its detail is not refreshed: if it said 2 open complaints and there are
      // now 5, it still says 2 until it is resolved and the rule fires anew.
      const [waiting] = world.alertFires.where({ ruleId: rule.id, isHandled: false })
      if (!detail || waiting) continue
      // Title and detail are stored as they are now, so renaming the rule later leaves this fire
      // unchanged. `at` is display text, not a timestamp to sort or calculate with.
      const fire = { id: newId(), instituteId, ruleId: rule.id, title: rule.name, detail, at: fireTime() }
      world.alertFires.save({ ...fire, isHandled: false })
    }
    // The answer holds all open fires of the institute, including those left from earlier
    // evaluations.
    return { fired: openFires(world, instituteId) }
  })

  resource(api, {
    path: '/alert-rules',
    records: 'alertRules',
    body: {
      name: text({ max: 200 }),
      iconKey: oneOf('complaint', 'warning', 'attendance', 'security', 'emergency'),
      desc: orElse(nullable(text({ min: 0, max: 1000 })), null),
      priority: oneOf('P0', 'P1', 'P2', 'P3'),
      channels: orElse(list(text({ max: 50 })), ['in_app']),
      audience: orElse(nullable(text({ min: 0, max: 200 })), null),
      active: orElse(flag, true),
      config: orElse(
        object({ thresholdPct: optional(whole({ max: 100 })), consecutiveExams: optional(whole({ min: 1 })) }),
        {},
      ),
    },
    remove: () => {},
  })
}
