import { buildGenericFallbackTemplates } from './genericTemplates.ts'
import type { NotificationTemplate } from './template.ts'

/** Every template of the platform, in the order in which screens list them. The generic ones stand last. */
export const NOTIFICATION_TEMPLATE_CATALOGUE: readonly NotificationTemplate[] = [...buildGenericFallbackTemplates()]
