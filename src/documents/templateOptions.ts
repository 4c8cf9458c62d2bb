import type { DocumentTemplateItem } from '../data/documents/documentTemplates.ts'

/** Options for a select, sorted by name. */
export const templateOptions = (templates: readonly Pick<DocumentTemplateItem, 'id' | 'name'>[]) =>
  templates
    .map(({ id, name }) => ({ value: id, label: name.trim() || 'Untitled template' }))
    .toSorted((one, other) => one.label.localeCompare(other.label))
