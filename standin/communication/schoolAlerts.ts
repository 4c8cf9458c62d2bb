/*
 * Broadcasts alerts to the parents or students of a school, or to both, and lists the recent ones.
 * A broadcast first looks for the same alert from the same sender and returns it if it is only
 * minutes old. Otherwise it gathers the people, saves the alert and then hands their accounts to
 * `notify`, in that order because the notification carries the alert's id. Both routes shape their
 * results with `answer`.
 */
import type { SchoolAlert as ShownAlert } from '../../src/data/notifications/schoolAlerts.ts'
import type { Api } from '../kit/api.ts'
import { idOf, oneOf, optional, text } from '../kit/body.ts'
import { newId } from '../kit/ids.ts'
import { newestFirst } from '../kit/lists.ts'
import { DAY_MS, now } from '../kit/time.ts'
import { without } from '../kit/without.ts'
import type { World } from '../world.ts'
import { notify } from './notify.ts'

/**
 * How far back the list of recent alerts reaches.
 */
const RECENT_MS = 14 * DAY_MS
/**
 * Five minutes, 300,000 ms, during which an identical broadcast counts as a repeat.
 */
const REPEAT_MS = 5 * 60_000

type Audience = 'parents_and_students' | 'parents' | 'students'

/**
 * The stored form. Sender, audience and student are kept to recognise a repeat, and `answer`
 * removes them again.
 */
export interface SchoolAlert extends ShownAlert {
  instituteId: string
  detail: string
  senderId: string
  audience?: Audience
  studentId?: string
}

/** The recipients of an alert. Each person is listed once, even a parent of several children. */
function recipientsOf(world: World, instituteId: string, audience: Audience, studentId?: string) {
  // Without a student, the spread adds no condition and all active links of the institute match.
  const links = world.parentLinks.where({ instituteId, status: 'active', ...(studentId && { studentId }) })
  // Two siblings with the same mother give two links but one id, so she is counted once.
  const parentIds = new Set(links.map(({ parentId }) => parentId))
  const parents = [...parentIds].map((id) => world.parents.get(id)!)
  // An alert about one student concerns that student alone; otherwise only students with a class
  // label are included.
  const students = studentId
    ? [world.students.get(studentId)!]
    : world.students.where({ instituteId }).filter(({ classLabel }) => classLabel !== null)
  // Each single audience removes the other group, and `parents_and_students` removes neither.
  return [...(audience === 'students' ? [] : parents), ...(audience === 'parents' ? [] : students)]
}

const answer = (alert: SchoolAlert) => without(alert, 'senderId', 'audience', 'studentId')

export function schoolAlerts(api: Api) {
  api.get('/school-alerts/recent', (call) => {
    const since = new Date(Date.now() - RECENT_MS).toISOString()
    const alerts = call.records(call.world.schoolAlerts)
    return newestFirst(
      alerts.filter(({ createdAt }) => createdAt >= since),
      ({ createdAt }) => createdAt,
    ).map(answer)
  })

  api.post('/school-alerts/broadcast', (call) => {
    const { world, caller } = call
    const instituteId = call.bodyInstitute()
    const { audience, studentId, ...content } = call.body(
      {
        title: text({ max: 200 }),
        summary: text(),
        detail: text(),
        severity: oneOf('mandatory', 'emergency'),
        category: oneOf(
          ...(['absence', 'health', 'remark', 'safety', 'attendance'] as const),
          ...(['leave', 'holiday', 'closure', 'weather', 'general'] as const),
        ),
        sourceLabel: text({ max: 100 }),
        audience: oneOf('parents_and_students', 'parents', 'students'),
        studentId: optional(idOf('students')),
      },
      instituteId,
    )
    const [sent] = newestFirst(
      // The same text for another audience is a new alert.
      world.schoolAlerts.where({ instituteId, senderId: caller.id, ...content, audience, studentId }),
      ({ createdAt }) => createdAt,
    )
    // An alert sent at 10:00:00 and repeated at 10:04:59 returns the first one, with no new record
    // or notification. At 10:05:00 the difference is no longer below the limit, and a new alert
    // goes out.
    if (sent && Date.now() - Date.parse(sent.createdAt) < REPEAT_MS) return answer(sent)

    const people = recipientsOf(world, instituteId, audience, studentId)
    const identity = { id: newId(), instituteId, senderId: caller.id, createdAt: now() }
    // `recipientCount` counts people, including those without an account, so it can exceed the
    // number of deliveries.
    const alert = world.schoolAlerts.save({
      ...identity,
      ...content,
      audience,
      studentId,
      recipientCount: people.length,
    })
    const { severity: alertSeverity, title, summary: body } = content
    const payload = { presentation: 'alert' as const, alertSeverity, schoolAlertId: alert.id }
    // The body allows two severities, so anything but `emergency` here is `mandatory`.
    const priority = alertSeverity === 'emergency' ? 'critical' : 'important'
    const accounts = people.map(({ userProfileId }) => userProfileId).filter((id) => id !== null)
    // The set prevents a second delivery if two of the people share an account. No dedupe key is
    // passed, so repeats are held back by the time check above alone.
    notify(world, { instituteId, category: 'system', priority, title, body, payload }, new Set(accounts))
    return answer(alert)
  })
}
