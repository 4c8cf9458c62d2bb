/*
 * Defines the notices about an event, all addressed to the whole institute.
 */
import { templateFamily } from '../template.ts'
import { NOTIFICATION_TEMPLATE_IDS } from '../templateIds.ts'

/**
 * This audience is a group of template ids, not a recipient. The entries below must therefore
 * write out audience: 'institute', as the shorthand property would pass the ids.
 */
const { audience } = NOTIFICATION_TEMPLATE_IDS.events

const events = templateFamily({
  category: 'events',
  version: '1.0.0',
  daysAgo: 1,
  whereUsed: ['Admin Events', 'Harbelle', 'Teacher portal'],
})

/**
 * 'Tomorrow' and 'in one hour' are fixed words, so each reminder is true only if it goes out at
 * that distance from the start. cancellationReason follows a full stop and has to be a sentence of
 * its own.
 */
export const EVENTS_TEMPLATES = [
  events({
    templateId: audience.published,
    audience: 'institute',
    priority: 'normal',
    title: '{{title}}',
    message: '{{when}} · {{venue}} · {{descriptionPreview}}',
    allowedVariables: ['title', 'when', 'venue', 'descriptionPreview', 'category', 'audience'],
  }),
  events({
    templateId: audience.reminder1d,
    audience: 'institute',
    priority: 'important',
    title: 'Tomorrow: {{title}}',
    message: '{{title}} is tomorrow: {{when}} · {{venue}}.',
  }),
  events({
    templateId: audience.reminder1h,
    audience: 'institute',
    priority: 'critical',
    title: 'In one hour: {{title}}',
    message: '{{title}} starts in one hour at {{venue}}.',
  }),
  events({
    templateId: audience.changed,
    audience: 'institute',
    priority: 'important',
    title: 'Event changed: {{title}}',
    message: '{{title}} has changed: {{changeSummary}}',
  }),
  events({
    templateId: audience.cancelled,
    audience: 'institute',
    priority: 'critical',
    title: 'Event cancelled: {{title}}',
    message: '{{title}} ({{when}}) has been cancelled. {{cancellationReason}}',
  }),
]
