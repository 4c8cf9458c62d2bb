/*
 * Manages the templates from which documents and certificates are made. The shared `resource`
 * helper receives the body's shape, the starting values and the hooks, while two extra routes
 * switch a template between active and archived. Editing a template raises its version, and a
 * template already in use can be archived but not deleted.
 */
import type { Api } from '../kit/api.ts'
import { checked, clearable, fixed, flag, free, list, nullable, oneOf, optional, orElse, text } from '../kit/body.ts'
import { conflict } from '../kit/refusal.ts'
import { resource } from '../kit/resource.ts'
import { now } from '../kit/time.ts'

/**
 * An optional text field: null when it is left out, and an empty text is accepted.
 */
const note = orElse(nullable(text({ min: 0 })), null)

export function templates(api: Api) {
  // Registers one route for each pair. `as const` keeps the statuses as literal types, which the
  // change below needs.
  for (const [action, status] of [
    ['activate', 'active'],
    ['archive', 'archived'],
  ] as const)
    api.post(`/documents/templates/:id/${action}`, (call) => {
      const { documentTemplates } = call.world
      const template = call.record(documentTemplates)
      // A template already in the wanted status is returned without a write, so repeating the
      // action changes nothing.
      return template.status === status ? template : documentTemplates.change(template.id, { status })
    })

  resource(api, {
    path: '/documents/templates',
    records: 'documentTemplates',
    body: {
      name: text({ max: 200 }),
      type: fixed(oneOf('document', 'report', 'certificate')),
      source: fixed(orElse(text({ max: 50 }), 'institute')),
      description: note,
      category: note,
      tags: orElse(clearable(list(text())), []),
      previewAspect: note,
      layoutMode: note,
      blocks: orElse(clearable(list(checked({ id: text(), type: text() }))), []),
      visualTheme: note,
      visualFields: orElse(nullable(free), null),
    },
    besides: { activateNow: fixed(optional(flag)) },
    // A new template begins as a draft, from which no document can be made until it is activated.
    fresh: () => ({ status: 'draft' as const, version: 1, createdAt: now(), updatedAt: '' }),
    filters: ['type', 'status'],
    // The time is negated so that the newest template gets the smallest sort key.
    order: ({ createdAt }) => [-Date.parse(createdAt)],
    // An edit takes the version from the stored row, so version 1 becomes 2 whatever the body
    // says. `activateNow` matters only on creation, where it replaces the draft status.
    settle: (next, previous, _, { activateNow }) =>
      previous ? { ...next, version: previous.version + 1 } : { ...next, status: activateNow ? 'active' : next.status },
    // Documents and certificates refer to their template by id. Any of them blocks the deletion,
    // whatever its status, including drafts and revoked certificates.
    remove: ({ id: templateId }, { world }) => {
      const isUsed =
        world.generatedDocuments.where({ templateId })[0] ?? world.ledgerCertificates.where({ templateId })[0]
      if (isUsed) throw conflict('Documents were made from this template. Archive it instead.')
    },
  })
}
