import { beforeEach, expect, test } from 'vitest'
import { NOTIFICATION_TEMPLATE_CATALOGUE } from './catalogue.ts'
import { extractTemplatePlaceholders, fillTemplatePlaceholders } from './placeholders.ts'
import {
  archiveRegisteredTemplate,
  assertSinglePublishedVersion,
  bumpPatchVersion,
  draftRegisteredTemplate,
  getPublishedTemplate,
  getRegisteredTemplate,
  listNotificationTemplates,
  publishRegisteredTemplate,
  renderNotificationTemplate,
  resetRegisteredTemplatesForTests,
} from './registry.ts'
import { defineNotificationTemplate, normalizeTemplateAudience, templateCategoryToFeature } from './template.ts'
import { NOTIFICATION_TEMPLATE_IDS } from './templateIds.ts'

beforeEach(resetRegisteredTemplatesForTests)

test('the catalogue is sound: one entry for each id, and no text asks for a variable that it does not name', () => {
  assertSinglePublishedVersion(NOTIFICATION_TEMPLATE_CATALOGUE)
  const ids = NOTIFICATION_TEMPLATE_CATALOGUE.map(({ templateId }) => templateId)
  expect(new Set(ids).size).toBe(ids.length)
  const named = Object.values(NOTIFICATION_TEMPLATE_IDS).flatMap((module) =>
    Object.values(module).flatMap(Object.values),
  )
  expect(ids).toEqual(expect.arrayContaining(named))
  for (const { templateId, title, message, allowedVariables } of NOTIFICATION_TEMPLATE_CATALOGUE) {
    expect(allowedVariables, templateId).toEqual(expect.arrayContaining(extractTemplatePlaceholders(title, message)))
  }
})

const template = (status: 'published' | 'draft', version: string) =>
  defineNotificationTemplate({
    templateId: 'fees.parent.fee_due',
    category: 'fees',
    audience: 'parent',
    title: 'Fee due',
    message: '{{amount}}',
    priority: 'normal',
    status,
    version,
    whereUsed: [],
  })

test('a catalogue with two published versions of one template is refused', () => {
  expect(() => assertSinglePublishedVersion([template('draft', '0.9.0'), template('published', '1.0.0')])).not.toThrow()
  expect(() => assertSinglePublishedVersion([template('published', '1.0.0'), template('published', '1.1.0')])).toThrow(
    'NOTIFICATION_REGISTRY_DUPLICATE_PUBLISHED:fees.parent.fee_due versions 1.0.0 and 1.1.0',
  )
})

test.each([
  ['Absence recorded · {{studentName}}', { studentName: 'Asha' }, 'Absence recorded · Asha'],
  ['Absence recorded · {{studentName}}', undefined, 'Absence recorded · '],
  ['{{ count }} of {{total}}', { count: 3, total: null }, '3 of '],
  ['{{a-b}} {a} {{{a}}}', { a: 1 }, '{{a-b}} {a} {1}'],
  ['{{a}}', { a: '{{b}} $&', b: 'never' }, '{{b}} $&'],
  ['{{constructor}}', {}, ''],
])('%s filled with %o', (text, variables, result) => {
  expect(fillTemplatePlaceholders(text, variables)).toBe(result)
})

test('placeholder names are listed once, capitals first', () => {
  expect(extractTemplatePlaceholders('{{b}} {{ a }} {{x.y}}', '{{Z}} {{a}}')).toEqual(['Z', 'a', 'b'])
})

const FEES = 'fees.admin.generic_update'

test('a generic template carries any text to one audience', () => {
  expect(renderNotificationTemplate({ templateId: FEES, variables: { message: 'Counter closed.' } })).toEqual({
    id: FEES,
    feature: 'fees',
    audience: 'admin',
    title: 'Fees update',
    body: 'Counter closed.',
  })
  expect(listNotificationTemplates({ feature: 'fees', audience: 'admin' })).toMatchObject([{ id: FEES }])
  // @ts-expect-error There is no such template.
  expect(() => renderNotificationTemplate({ templateId: 'fees.nobody', variables: {} })).toThrow(
    'NOTIFICATION_TEMPLATE_NOT_FOUND:fees.nobody',
  )
})

test('a missing variable is a compile error', () => {
  const templateId = 'exams.admin.marks_pending'
  // @ts-expect-error The name of the exam is missing.
  renderNotificationTemplate({ templateId, variables: { pendingCount: 2 } })
  expect(renderNotificationTemplate({ templateId, variables: { pendingCount: 2, examName: 'Term 1' } }).body).toBe(
    '2 teacher(s) still have pending marks for Term 1.',
  )
})

test('an archived template can be published again as a new version', () => {
  const before = getPublishedTemplate(FEES)
  expect(publishRegisteredTemplate(FEES)).toMatchObject({ version: '1.0.0', updatedAt: expect.any(String) })
  archiveRegisteredTemplate(FEES)
  expect(getPublishedTemplate(FEES)).toBeNull()
  expect(getRegisteredTemplate(FEES)).toMatchObject({ status: 'archived', version: '1.0.0' })
  expect(renderNotificationTemplate({ templateId: FEES, variables: { message: '' } }).title).toBe('Fees update')
  draftRegisteredTemplate(FEES)
  expect(publishRegisteredTemplate(FEES)).toMatchObject({ status: 'published', version: '1.0.1' })
  expect(before).toMatchObject({ status: 'published', version: '1.0.0' })
  expect(publishRegisteredTemplate('fees.nobody')).toBeNull()
})

test.each([
  ['1.2.3', '1.2.4'],
  ['1.2.09', '1.2.10'],
  [' 1.2.9 ', '1.2.10'],
  ['2.0', '2.0.1'],
])('the version after %s', (version, next) => {
  expect(bumpPatchVersion(version)).toBe(next)
})

test('categories and audiences find their place in the notification centre', () => {
  expect(['fees', 'exams', 'homework', 'constructor'].map(templateCategoryToFeature)).toEqual([
    'fees',
    'events',
    'messages',
    'messages',
  ])
  expect(['parent', 'driver', '', undefined].map(normalizeTemplateAudience)).toEqual([
    'parent',
    'institute',
    'institute',
    'institute',
  ])
})
