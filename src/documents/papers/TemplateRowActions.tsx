import { Power, Trash2, WandSparkles } from 'lucide-react'
import type { DocumentTemplateItem } from '../../data/documents/documentTemplates.ts'
import { ButtonLink } from '../../shell/kit/ButtonLink.tsx'
import { WriteButton } from '../../shell/writes/WriteButton.tsx'
import { activateDocumentTemplate, archiveDocumentTemplate, deleteDocumentTemplate } from './paperWrites.ts'
import type { useTemplateActions } from './useTemplateActions.ts'

export interface TemplateRowActionsProps {
  template: DocumentTemplateItem
  actions: ReturnType<typeof useTemplateActions>
  onEdit: (template: DocumentTemplateItem) => void
}

/** Actions for a template, depending on its status. Archived templates have none. */
export function TemplateRowActions({ template, actions, onEdit }: TemplateRowActionsProps) {
  const { id, name, status } = template
  const { busyId, act } = actions
  if (status === 'archived') return '—'

  const button = { size: 'sm', disabled: busyId !== null } as const
  const editButton = (
    <WriteButton {...button} aria-label={`Edit ${name}`} onClick={() => onEdit(template)}>
      Edit
    </WriteButton>
  )
  return (
    <div className="tv-row tv-row--nowrap" aria-busy={busyId === id}>
      {status === 'draft' ? (
        <>
          <WriteButton
            {...button}
            aria-label={`Activate ${name}`}
            onClick={() => act(template, 'Activated', activateDocumentTemplate)}
          >
            <Power aria-hidden="true" /> Activate
          </WriteButton>
          {editButton}
          <WriteButton
            {...button}
            variant="ghost"
            title="Delete"
            aria-label={`Delete ${name}`}
            className="tv-paper-delete"
            onClick={() => act(template, 'Deleted', deleteDocumentTemplate)}
          >
            <Trash2 aria-hidden="true" />
          </WriteButton>
        </>
      ) : (
        <>
          <ButtonLink
            size="sm"
            to="/documents"
            search={{ view: 'templates', templateId: id }}
            ignoreBlocker
            aria-label={`Generate ${name}`}
          >
            <WandSparkles aria-hidden="true" /> Generate
          </ButtonLink>
          {editButton}
          <WriteButton
            {...button}
            aria-label={`Archive ${name}`}
            onClick={() => act(template, 'Archived', archiveDocumentTemplate)}
          >
            Archive
          </WriteButton>
        </>
      )}
    </div>
  )
}
