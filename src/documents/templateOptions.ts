import type { DocumentTemplateItem } from '../data/documentTemplates.ts'

/** By name, to choose one of them. */
export const templateOptions = (templates: readonly Pick<DocumentTemplateItem, 'id' | 'name'>[]) =>
  templates
    .map(({ id, name }) => ({ value: id, label: name.trim() || 'Untitled template' }))
    .toSorted((one, other) => one.label.localeCompare(other.label))
