/*
 * Builds one fallback template for each pair of feature and audience, so a new entry in either
 * constant adds templates without a change here.
 */
import {
  defineNotificationTemplate,
  NOTIFICATION_AUDIENCES,
  NOTIFICATION_FEATURES,
  type NotificationAudience,
  type NotificationFeature,
  type NotificationTemplate,
} from './template.ts'

type GenericTemplateId = `${NotificationFeature}.${NotificationAudience}.generic_update`

const getGenericNotificationTemplateId = (
  feature: NotificationFeature,
  audience: NotificationAudience,
): GenericTemplateId => `${feature}.${audience}.generic_update`

/** Used when no other template fits: the caller passes the whole text as the variable "message". */
export function buildGenericFallbackTemplates() {
  // flatMap leaves one flat list, ready to be spread, with the audiences of a feature side by
  // side. For feature 'fees' and audience 'parent' the id is 'fees.parent.generic_update' and the
  // title 'Fees update'.
  return NOTIFICATION_FEATURES.flatMap((feature) =>
    NOTIFICATION_AUDIENCES.map(
      (audience): NotificationTemplate<GenericTemplateId, `${string} update` | '{{message}}'> =>
        defineNotificationTemplate({
          templateId: getGenericNotificationTemplateId(feature, audience),
          category: feature,
          audience,
          title: `${feature.charAt(0).toUpperCase()}${feature.slice(1)} update`,
          message: '{{message}}',
          priority: 'normal',
          status: 'published',
          version: '1.0.0',
          description: 'Generic fallback notification template.',
          whereUsed: ['Admin Notification Center'],
        }),
    ),
  )
}
