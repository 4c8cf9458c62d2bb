/*
 * Fills Neemgrove's communication pages: messages, announcements, alert rules with one firing, the
 * principal's notifications and the alerts sent to the whole school. The texts stand in lists that
 * hold an age instead of a date, and the functions below turn each age into a time relative to
 * now, so the data looks recent whenever it is made. Students and parent links must already be in
 * the world, because the number of recipients is counted from them. Ids are built from list
 * positions or short keys.
 */
import type { AlertRuleDto } from '../../src/data/notifications/alertRules.ts'
import { fireTime } from '../communication/alertRules.ts'
import type { Notification } from '../communication/notify.ts'
import type { SchoolAlert } from '../communication/schoolAlerts.ts'
import { idFor } from '../kit/ids.ts'
import { addDays, earlier, timeOn, today } from '../kit/time.ts'
import type { World } from '../world.ts'
import { addAnnouncements } from './announcements.ts'
import { addMessages } from './messages.ts'
import { NEEMGROVE as place } from './place.ts'

const MINUTE = 60_000
const HOUR = 60 * MINUTE
const DAY = 24 * HOUR

/**
 * The four picked fields must be given for each message. The others are optional here because
 * `addCommunication` puts null in place of the nullable ones that are left out.
 */
type Message = Pick<Notification, 'title' | 'body' | 'category' | 'priority'> & Partial<Notification>

/** The principal's inbox: age, whether it was read, and the notification. */
const inbox = (): [number, boolean, Message][] => [
  [
    4 * MINUTE,
    false,
    {
      title: 'A driver asks for help',
      body: 'The bus of route "North · AM" has reported an emergency.',
      category: 'transport',
      priority: 'critical',
      deepLink: '/transport?view=emergencies',
      payload: { presentation: 'alert', alertSeverity: 'emergency' },
    },
  ],
  [
    35 * MINUTE,
    false,
    {
      title: 'Registers are due',
      body: 'Three sections have not sent their register of today.',
      category: 'attendance',
      priority: 'normal',
      deepLink: '/student-attendance',
      dueAt: today(),
    },
  ],
  [
    3 * HOUR,
    false,
    {
      title: 'Fees of this term',
      body: 'Some families have not paid the second instalment.\nThe list is ready for a reminder.',
      category: 'fees',
      priority: 'important',
      deepLink: '/fees',
      templateId: 'fees.admin.overdue',
    },
  ],
  [
    7 * HOUR,
    false,
    {
      title: 'Marks wait for your review',
      body: 'Twelve marks sheets were submitted. Please decide before the report cards are printed.',
      category: 'exams',
      priority: 'normal',
      deepLink: '/marks',
      dueAt: addDays(today(), 2),
    },
  ],
  [
    DAY,
    false,
    {
      title: 'Leave request',
      body: 'A teacher asks for two days of leave.',
      category: 'leave',
      priority: 'normal',
      deepLink: '/leave',
    },
  ],
  [
    1.5 * DAY,
    false,
    {
      title: 'Complaint of high priority',
      body: 'A parent has written about the drinking water on the second floor.',
      category: 'complaints',
      priority: 'important',
      deepLink: '/complaints',
    },
  ],
  [
    2 * DAY,
    true,
    {
      title: 'Timetable published',
      body: 'The timetable of Class 10 A is now seen by students, parents and teachers.',
      category: 'timetable',
      priority: 'success',
      deepLink: '/timetable',
    },
  ],
  [
    4 * DAY,
    false,
    {
      title: 'New applications',
      body: 'Two families have applied for a seat.',
      category: 'admissions',
      priority: 'normal',
      deepLink: '/admissions',
    },
  ],
  [
    6 * DAY,
    true,
    {
      title: 'Sports day',
      body: 'The programme has been published.',
      category: 'events',
      priority: 'normal',
      deepLink: '/events',
    },
  ],
  [
    9 * DAY,
    false,
    {
      title: 'Service pause on Sunday',
      body: 'The platform will be closed on Sunday from 2 to 3 in the morning.',
      category: 'korvo',
      priority: 'normal',
    },
  ],
  [
    13 * DAY,
    false,
    {
      title: 'A parent has written',
      body: 'There is a new message in the thread about the school bus.',
      category: 'messages',
      priority: 'normal',
      deepLink: '/messages',
    },
  ],
  [
    18 * DAY,
    true,
    {
      title: 'Certificates ready',
      body: 'The certificates of the science fair can be printed.',
      category: 'certificates',
      priority: 'success',
      deepLink: '/templates',
    },
  ],
  [
    24 * DAY,
    false,
    {
      title: 'Homework expires',
      body: 'Five tasks end this week without a single answer.',
      category: 'homework',
      priority: 'normal',
      deepLink: '/homework',
    },
  ],
  [
    31 * DAY,
    false,
    {
      title: 'Staff meeting',
      body: 'The minutes of the last meeting are online.',
      category: 'announcements',
      priority: 'normal',
      deepLink: '/announcements',
    },
  ],
  [
    40 * DAY,
    true,
    {
      title: 'Letter generated',
      body: 'The bonafide letter is in the documents.',
      category: 'documents',
      priority: 'success',
      deepLink: '/documents',
    },
  ],
]

/**
 * Each entry holds the days before today, the time of day and the text. The position in the list
 * becomes part of the id, so inserting an entry in the middle changes the ids of those after it.
 */
const alerts = (): [
  number,
  string,
  Pick<SchoolAlert, 'title' | 'summary' | 'detail' | 'severity' | 'category' | 'sourceLabel'>,
][] => [
  [
    9,
    '16:00',
    {
      title: 'School closed on Friday',
      summary: 'The school stays closed on Friday for the town festival.',
      detail: 'Lessons go on as usual on Saturday. The office is open until noon.',
      severity: 'mandatory',
      category: 'holiday',
      sourceLabel: 'Holidays',
    },
  ],
  [
    3,
    '10:30',
    {
      title: 'Health check',
      summary: 'The school doctor sees all classes this week.',
      detail: 'Please give your child the health card. Ask at the office if it is lost.',
      severity: 'mandatory',
      category: 'health',
      sourceLabel: 'Health',
    },
  ],
  [
    0,
    '07:40',
    {
      title: 'Heavy rain',
      summary: 'Station Road is under water. Buses take the way over Lake Road.',
      detail: 'Buses may come up to 30 minutes late. Children who walk should be brought today.',
      severity: 'emergency',
      category: 'weather',
      sourceLabel: 'Weather',
    },
  ],
]

/**
 * The key in front of each rule becomes part of its id, and a firing finds its rule through the
 * same key. For the attendance rule, 80 stands both in the description and in `thresholdPct`, so
 * the two have to be changed together.
 */
const rules: [string, Omit<AlertRuleDto, 'id' | 'instituteId' | 'channels' | 'audience'>][] = [
  [
    'complaints',
    {
      name: 'Pressing complaints',
      iconKey: 'complaint',
      desc: 'Somebody waits for an answer to a complaint of high priority.',
      priority: 'P1',
      active: true,
      config: {},
    },
  ],
  [
    'road',
    {
      name: 'Help on the road',
      iconKey: 'security',
      desc: 'A driver has called for help.',
      priority: 'P0',
      active: true,
      config: {},
    },
  ],
  [
    'attendance',
    {
      name: 'Sections with many absentees',
      iconKey: 'attendance',
      desc: 'A section was present less than 80 % of the time in the last month.',
      priority: 'P2',
      active: false,
      config: { thresholdPct: 80 },
    },
  ],
]

/**
 * Stores the rules and then one firing that nobody has handled yet. The channels are not in the
 * list but follow from the priority: the P0 rule is also pushed, while P1 and P2 stay inside the
 * app.
 */
function addAlertRules(world: World) {
  const { instituteId } = place
  for (const [key, rule] of rules)
    world.alertRules.add({
      id: place.id(`alert-rule/${key}`),
      instituteId,
      channels: rule.priority === 'P0' ? ['in_app', 'push'] : ['in_app'],
      audience: null,
      ...rule,
    })
  // The rule id must be built from the same key as in `rules`, or the firing would belong to no
  // rule. Its title repeats the name of that rule. The 2 in the detail is fixed text, not a count;
  // it agrees with the two complaints of high priority that are `pending` or `review` in the list
  // of complaints.
  world.alertFires.add({
    id: place.id('alert-fire/complaints'),
    instituteId,
    ruleId: place.id('alert-rule/complaints'),
    title: 'Pressing complaints',
    detail: '2 open complaints of high priority',
    at: fireTime(Date.now() - DAY),
    isHandled: false,
  })
}

/**
 * Runs the three helpers first and then adds the inbox and the school alerts itself. Both of these
 * use the same account id: the principal receives the notifications and is the sender of the
 * alerts.
 */
export function addCommunication(world: World) {
  addMessages(world)
  addAnnouncements(world)
  addAlertRules(world)
  const { instituteId } = place
  const principal = idFor('account/vidya.hegde')
  // `inbox` is a function, so its due dates are worked out on this call and not when the module is
  // loaded. A process that runs past midnight therefore gets dates that fit the new day.
  for (const [index, [age, wasRead, message]] of inbox().entries()) {
    const createdAt = new Date(Date.now() - age).toISOString()
    // A message that was read is marked as read halfway between its creation and now. The
    // timetable message is 2 days old, so it was read 1 day ago. This keeps the reading time after
    // the creation time for any positive age.
    const readAt = wasRead ? new Date(Date.now() - age / 2).toISOString() : null
    const id = place.id(`notification/${index}`)
    // These nulls are spread before the message, so a value given in the list wins over them. The
    // message about the service pause has no `deepLink` and keeps the null.
    const rest = { deepLink: null, dueAt: null, templateId: null, payload: null, dedupeKey: null }
    world.notifications.add({ id, instituteId, createdAt, ...rest, ...message })
    const delivery = { instituteId, notificationId: id, userId: principal, starred: false }
    // The notification holds the content, while the delivery holds what belongs to one user:
    // whether it was read and whether it is starred. Both get the same creation time, and the
    // delivery points to the notification by id.
    world.deliveries.add({ id: place.id(`delivery/${index}`), ...delivery, createdAt, readAt })
  }

  const families = world.parentLinks.where({ instituteId, status: 'active' })
  // Students without a class label are left out of the count of recipients.
  const students = world.students.where({ instituteId }).filter(({ classLabel }) => classLabel)
  // The set counts a parent once, however many active links there are. Two siblings with the same
  // two parents add 2 students and 2 parents, so 4 recipients and not 6.
  const recipientCount = students.length + new Set(families.map(({ parentId }) => parentId)).size
  // All alerts get the same number of recipients, counted as of now, even the one sent 9 days ago.
  // The newest is set to 07:40 today, a time that may still lie ahead when the data is made early
  // in the morning, so each time passes through `earlier`.
  for (const [index, [daysAgo, clock, alert]] of alerts().entries())
    world.schoolAlerts.add({
      id: place.id(`school-alert/${index}`),
      instituteId,
      senderId: principal,
      createdAt: earlier(timeOn(addDays(today(), -daysAgo), clock)),
      recipientCount,
      ...alert,
    })
}
