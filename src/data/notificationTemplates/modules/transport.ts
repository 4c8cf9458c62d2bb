import { templateFamily } from '../template.ts'
import { NOTIFICATION_TEMPLATE_IDS } from '../templateIds.ts'

const { teacher, parent, admin } = NOTIFICATION_TEMPLATE_IDS.transport

const shared = { category: 'transport', version: '1.0.0', daysAgo: 1 } as const
const staff = templateFamily({ ...shared, version: '1.5.0', daysAgo: 15, whereUsed: ['Teacher portal'] })
const family = templateFamily({ ...shared, whereUsed: ['Transport app', 'Harbelle parent'] })
const office = templateFamily({
  ...shared,
  whereUsed: ['Admin Transport', 'Transport app'],
  deepLink: '/transport?view=attendance',
})
const emergency = templateFamily({
  ...shared,
  whereUsed: ['Admin Transport', 'Transport app'],
  deepLink: '/transport?view=emergencies',
})

export const TRANSPORT_TEMPLATES = [
  staff({
    templateId: teacher.routeConfirmed,
    audience: 'teacher',
    priority: 'normal',
    title: 'Morning route confirmed',
    message: '{{routeName}} is scheduled to depart at {{departureTime}} from {{originStop}}.',
  }),
  staff({
    templateId: teacher.studentPickupUpdated,
    audience: 'teacher',
    priority: 'normal',
    title: 'Pickup updated',
    message: '{{studentName}} now boards at {{stopName}}.',
  }),
  staff({
    templateId: teacher.routeDelayReminder,
    audience: 'teacher',
    priority: 'important',
    title: 'Route delay expected',
    message: 'Road work is planned near {{location}}. Buses may run late.',
  }),
  staff({
    templateId: teacher.schoolTimingNotice,
    audience: 'teacher',
    priority: 'important',
    title: 'School timing notice',
    message: '{{message}}',
  }),
  staff({
    templateId: teacher.busInspectionComplete,
    audience: 'teacher',
    priority: 'success',
    title: 'Bus inspection complete',
    message: 'Bus {{busNumber}} has passed its inspection.',
  }),
  staff({
    templateId: teacher.driverBriefing,
    audience: 'teacher',
    priority: 'normal',
    title: 'Driver briefing',
    message: 'The monthly driver briefing is on {{day}} at {{time}}.',
  }),
  family({
    templateId: parent.delay,
    audience: 'parent',
    priority: 'important',
    title: 'Bus delayed',
    message: 'Bus {{busNumber}} is running {{minutes}} minutes late.',
  }),
  family({
    templateId: parent.tripStarted,
    audience: 'parent',
    priority: 'success',
    title: 'Bus on its way',
    message: 'Bus {{busNumber}} has started on route {{routeCode}}. Driver: {{driverName}}.',
  }),
  family({
    templateId: parent.approach30,
    audience: 'parent',
    priority: 'normal',
    title: 'Bus 30 minutes away',
    message: 'Bus {{busNumber}} is expected at {{stopName}} at {{eta}}.',
  }),
  family({
    templateId: parent.approach15,
    audience: 'parent',
    priority: 'normal',
    title: 'Bus 15 minutes away',
    message: 'Bus {{busNumber}} is expected at {{stopName}} at {{eta}}.',
  }),
  family({
    templateId: parent.approach5,
    audience: 'parent',
    priority: 'important',
    title: 'Bus 5 minutes away',
    message: 'Bus {{busNumber}} is expected at {{stopName}} at {{eta}}. Please be at the stop.',
  }),
  family({
    templateId: parent.busArrived,
    audience: 'parent',
    priority: 'critical',
    title: 'Bus has arrived',
    message: 'Bus {{busNumber}} is waiting at {{stopName}}.',
  }),
  family({
    templateId: parent.studentBoarded,
    audience: 'parent',
    priority: 'important',
    title: 'On the bus · {{studentName}}',
    message: '{{studentName}} boarded bus {{busNumber}} at {{stopName}}.',
  }),
  family({
    templateId: parent.studentNotBoarded,
    audience: 'parent',
    priority: 'important',
    title: 'Not on the bus · {{studentName}}',
    message: '{{studentName}} did not board bus {{busNumber}} at {{stopName}}.',
  }),
  family({
    templateId: parent.reachedSchool,
    audience: 'parent',
    priority: 'important',
    title: 'Reached school · {{studentName}}',
    message: 'Bus {{busNumber}} has brought {{studentName}} to school.',
  }),
  family({
    templateId: parent.boardingStarted,
    audience: 'parent',
    priority: 'normal',
    title: 'Boarding for home',
    message: 'Students are boarding bus {{busNumber}} at school.',
  }),
  family({
    templateId: parent.studentDropped,
    audience: 'parent',
    priority: 'important',
    title: 'Dropped off · {{studentName}}',
    message: '{{studentName}} left bus {{busNumber}} at {{stopName}}.',
  }),
  family({
    templateId: parent.emergencySos,
    audience: 'parent',
    priority: 'critical',
    title: 'Emergency on the bus',
    message: 'Bus {{busNumber}} has sent an emergency call. {{message}}',
  }),
  family({
    templateId: parent.emergencyBreakdown,
    audience: 'parent',
    priority: 'critical',
    title: 'Bus breakdown',
    message: 'Bus {{busNumber}} has broken down. {{message}}',
  }),
  family({
    templateId: parent.emergencyDelay,
    audience: 'parent',
    priority: 'important',
    title: 'Long bus delay',
    message: 'Bus {{busNumber}} is held up. {{message}}',
  }),
  family({
    templateId: parent.emergencyRouteIssue,
    audience: 'parent',
    priority: 'important',
    title: 'Problem on the bus route',
    message: 'Bus {{busNumber}} cannot follow its usual route. {{message}}',
  }),
  office({
    templateId: admin.tripStarted,
    audience: 'admin',
    priority: 'success',
    title: 'Trip started · {{routeCode}}',
    message: '{{driverName}} has started route {{routeCode}} with {{vehicleNumber}} ({{busStatus}}).',
  }),
  office({
    templateId: admin.attendancePending,
    audience: 'admin',
    priority: 'important',
    title: 'Bus attendance pending · {{routeCode}}',
    message: 'Students still to be marked on {{vehicleNumber}}: {{pendingCount}}.',
  }),
  emergency({
    templateId: admin.emergencySos,
    audience: 'admin',
    priority: 'critical',
    title: 'SOS · {{routeCode}}',
    message: '{{driverName}} sent an emergency call from {{vehicleNumber}}. {{message}}',
  }),
  emergency({
    templateId: admin.emergencyBreakdown,
    audience: 'admin',
    priority: 'critical',
    title: 'Breakdown · {{routeCode}}',
    message: '{{vehicleNumber}} has broken down. Driver: {{driverName}}. {{message}}',
  }),
  emergency({
    templateId: admin.emergencyDelay,
    audience: 'admin',
    priority: 'important',
    title: 'Long delay · {{routeCode}}',
    message: '{{vehicleNumber}} is held up. Driver: {{driverName}}. {{message}}',
  }),
  emergency({
    templateId: admin.emergencyRouteIssue,
    audience: 'admin',
    priority: 'important',
    title: 'Route problem · {{routeCode}}',
    message: '{{vehicleNumber}} cannot follow its route. Driver: {{driverName}}. {{message}}',
  }),
]
