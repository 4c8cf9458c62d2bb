import type { Uuid } from '../../core/api/wireTypes.ts'
import { wordLabel } from '../../core/format/words.ts'
import type { DocumentTemplateItem } from '../../data/documents/documentTemplates.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardsSkeleton } from '../../shell/kit/lists/CardsSkeleton.tsx'
import { ListPanel } from '../../shell/kit/lists/ListPanel.tsx'
import type { ListRows } from '../../shell/kit/lists/listRows.ts'
import { WriteButton } from '../../shell/writes/WriteButton.tsx'
import { TEMPLATE_TEXTS } from './usePaperTemplates.ts'

const NO_TEMPLATE = 'No active templates. Create and activate a template first.'

interface TemplateStepProps {
  templates: ListRows<DocumentTemplateItem>
  active: readonly DocumentTemplateItem[]
  chosen: DocumentTemplateItem | undefined
  /** Undefined if the user cannot generate documents. */
  onChoose?: (templateId: Uuid) => void
  onContinue: () => void
}

export function TemplateStep({ templates, active, chosen, onChoose, onContinue }: TemplateStepProps) {
  return (
    <ListPanel
      list={templates}
      things="document templates"
      texts={TEMPLATE_TEXTS}
      empty={{ title: NO_TEMPLATE }}
      skeleton={<CardsSkeleton label={TEMPLATE_TEXTS.loading} className="tv-paper-choice" height="3.75rem" count={3} />}
    >
      {() => (
        <>
          <CardBody className="tv-stack">
            <p className="tv-muted">
              {active.length > 0
                ? 'Choose an active template to start generation. Upload or manage templates below.'
                : NO_TEMPLATE}
            </p>
            <div className="tv-paper-choice">
              {active.map((template) => (
                <button
                  key={template.id}
                  type="button"
                  aria-pressed={template === chosen}
                  disabled={!onChoose}
                  className="tv-paper-option"
                  onClick={() => onChoose?.(template.id)}
                >
                  <span className="tv-grow">
                    <span className="tv-paper-option__name">{template.name}</span>
                    <span className="tv-muted tv-text-small">
                      {[template.kind, template.categoryId].map(wordLabel).join(' · ')}
                    </span>
                  </span>
                  {template === chosen && <Badge tone="success">Selected</Badge>}
                </button>
              ))}
            </div>
          </CardBody>
          <div className="tv-card-foot tv-card-foot__actions">
            <WriteButton variant="primary" disabled={!onChoose || !chosen} onClick={onContinue}>
              Continue to students
            </WriteButton>
          </div>
        </>
      )}
    </ListPanel>
  )
}
