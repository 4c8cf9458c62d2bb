import { currentDate } from '../../core/timing/clock.ts'
import { groupBy } from '../byId.ts'
import { NOTIFICATION_TEMPLATE_CATALOGUE, type TemplateId, type VariablesOfTemplate } from './catalogue.ts'
import { fillTemplatePlaceholders } from './placeholders.ts'
import {
  type NotificationFeature,
  type NotificationTemplate,
  normalizeTemplateAudience,
  templateCategoryToFeature,
} from './template.ts'

/** Throws if a template has two published versions, because it would be unclear which text to send. */
export function assertSinglePublishedVersion(entries: readonly NotificationTemplate[]) {
  const versions = new Map<string, string>()
  for (const { templateId, status, version } of entries) {
    if (status !== 'published') continue
    const first = versions.get(templateId)
    if (first !== undefined) {
      throw new Error(`NOTIFICATION_REGISTRY_DUPLICATE_PUBLISHED:${templateId} versions ${first} and ${version}`)
    }
    versions.set(templateId, version)
  }
}

/** The catalogue with the changes made on this page. A reload restores the catalogue. */
let registeredTemplates: readonly NotificationTemplate[] = []
let templateVersionsById = new Map<string, NotificationTemplate[]>()

function register(templates: readonly NotificationTemplate[]) {
  assertSinglePublishedVersion(templates)
  registeredTemplates = templates
  templateVersionsById = groupBy(templates, ({ templateId }) => templateId)
}

export const resetRegisteredTemplatesForTests = () => register(NOTIFICATION_TEMPLATE_CATALOGUE)

register(NOTIFICATION_TEMPLATE_CATALOGUE)

export function getPublishedTemplate(templateId: string): NotificationTemplate | null {
  return templateVersionsById.get(templateId)?.find(({ status }) => status === 'published') ?? null
}

/** The published version, or the first one if none is published. */
export function getRegisteredTemplate(templateId: string): NotificationTemplate | null {
  return getPublishedTemplate(templateId) ?? templateVersionsById.get(templateId)?.[0] ?? null
}

interface NotificationTemplateView {
  id: string
  feature: NotificationFeature
  audience: string
  title: string
  body: string
  description?: string
}

const toTemplateView = (template: NotificationTemplate): NotificationTemplateView => ({
  id: template.templateId,
  feature: templateCategoryToFeature(template.category),
  audience: normalizeTemplateAudience(template.audience),
  title: template.title,
  body: template.message,
  description: template.description,
})

function getNotificationTemplateById(templateId: string): NotificationTemplateView | null {
  const template = getRegisteredTemplate(templateId)
  return template && toTemplateView(template)
}

export function listNotificationTemplates({ feature, audience }: { feature?: string; audience?: string } = {}) {
  return registeredTemplates
    .map(toTemplateView)
    .filter((view) => (!feature || view.feature === feature) && (!audience || view.audience === audience))
}

export interface TemplateUse<Id extends TemplateId> {
  templateId: Id
  variables: VariablesOfTemplate<Id>
}

/** Fills the variables into the template's title and text. */
export function renderNotificationTemplate<Id extends TemplateId>({ templateId, variables }: TemplateUse<Id>) {
  const template = getNotificationTemplateById(templateId)
  if (!template) throw new Error(`NOTIFICATION_TEMPLATE_NOT_FOUND:${templateId}`)
  const { id, feature, audience, title, body } = template
  return {
    id,
    feature,
    audience,
    title: fillTemplatePlaceholders(title, variables),
    body: fillTemplatePlaceholders(body, variables),
  }
}

// The functions below replace a changed template and never modify it, so that references to the old one stay valid.

function changeFirstVersion(templateId: string, status: NotificationTemplate['status']): NotificationTemplate | null {
  const template = templateVersionsById.get(templateId)?.[0]
  if (!template) return null
  const changed = { ...template, status, updatedAt: currentDate().toISOString() }
  register(registeredTemplates.map((each) => (each === template ? changed : each)))
  return changed
}

export const archiveRegisteredTemplate = (templateId: string) => changeFirstVersion(templateId, 'archived')
export const draftRegisteredTemplate = (templateId: string) => changeFirstVersion(templateId, 'draft')

/** Publishes the draft, or the first version if there is no draft, and archives the version that it replaces. */
export function publishRegisteredTemplate(templateId: string): NotificationTemplate | null {
  const versions = templateVersionsById.get(templateId)
  const chosen = versions?.find(({ status }) => status === 'draft') ?? versions?.[0]
  if (!chosen) return null
  const updatedAt = currentDate().toISOString()
  const version = chosen.status === 'published' ? chosen.version : bumpPatchVersion(chosen.version)
  register(
    registeredTemplates.map((each): NotificationTemplate => {
      if (each === chosen) return { ...each, status: 'published', version, updatedAt }
      const isReplaced = each.templateId === templateId && each.status === 'published'
      return isReplaced ? { ...each, status: 'archived', updatedAt } : each
    }),
  )
  return getPublishedTemplate(templateId)
}

/** "1.2.9" → "1.2.10", "2.4" → "2.4.1" */
export function bumpPatchVersion(version: string): string {
  const [, line, patch] = /^(\d+\.\d+\.)(\d+)$/.exec(version.trim()) ?? []
  return line && patch ? line + (Number(patch) + 1) : `${version}.1`
}
