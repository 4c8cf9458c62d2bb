/*
 * Shows the certificate templates twice, as a select box and as a table, next to the generation
 * steps and the recommendations. The category filter belongs to the parent, while the wanted
 * template is local state. Filtered rows and the chosen template are derived from both on each
 * render, so the select box and the table agree. Picking a template in either place sets the same
 * id.
 */
import { Check } from 'lucide-react'
import { useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { DocumentTemplateItem } from '../../data/documents/documentTemplates.ts'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { DataList } from '../../shell/kit/lists/DataList.tsx'
import type { DataColumn } from '../../shell/kit/lists/DataTable.tsx'
import type { ListRows } from '../../shell/kit/lists/listRows.ts'
import { GenerationSteps } from '../GenerationSteps.tsx'
import { TemplateStatusBadge } from '../TemplateStatusBadge.tsx'
import { certificateCategoryLabel } from './certificateKinds.ts'
import { RecommendationsCard } from './RecommendationsCard.tsx'

/**
 * A function and not a constant, because the name cell has to know which template is chosen.
 */
const columnsFor = (chosenId: string | undefined): DataColumn<DocumentTemplateItem>[] => [
  { head: 'Category', cell: ({ categoryId }) => certificateCategoryLabel(categoryId), width: '28%', phone: 'plain' },
  {
    head: 'Template Name',
    // The chosen row gets a check mark, whose label tells screen readers about the choice. Other
    // rows show the bare name.
    cell: ({ id, name }) =>
      id === chosenId ? (
        <span className="tv-row tv-row--nowrap tv-cert-chosen">
          <span className="tv-truncate">{name}</span> <Check aria-label="Selected" />
        </span>
      ) : (
        name
      ),
    phone: 'title',
  },
  { head: 'Version', cell: ({ version }) => `v${version}`, mono: true, width: '5rem' },
  {
    head: 'Status',
    cell: ({ status }) => <TemplateStatusBadge status={status} />,
    width: '6.5rem',
    phone: 'badge',
  },
]

interface CatalogCardsProps {
  instituteId: Uuid
  /**
   * The unfiltered templates. The category is applied in this component.
   */
  templates: ListRows<DocumentTemplateItem>
  /** Category id, or "all". */
  category: string
  onCategory: (category: string) => void
  /**
   * Number of the current step, starting at 1 for "Template" and ending at 4 for "Publish".
   */
  step: number
}

/** The service's certificate templates, and the current step of generating a certificate. */
export function CatalogCards({ instituteId, templates, category, onCategory, step }: CatalogCardsProps) {
  // What the user last picked, or null before the first pick. It may point to a template that the
  // category filter hides, so use `chosenId` for display.
  const [wantedId, setWantedId] = useState<string | null>(null)
  // Taken from the unfiltered templates, so the other categories remain available after one is
  // picked. The set removes duplicates and keeps the order of first appearance.
  const categoryIds = [...new Set(templates.items.map(({ categoryId }) => categoryId))]
  // `toSorted` returns a copy, and `filter` does as well, so the list of the query keeps its own
  // order.
  const items = templates.items
    .filter(({ categoryId }) => category === 'all' || categoryId === category)
    .toSorted((one, other) => one.name.localeCompare(other.name))
  // Falls back to the first row by name when the wanted template is not in the list. If B is
  // picked and the category then changes to one without B, the first template there is chosen.
  // Changing back brings B back, because `wantedId` was not cleared. With no rows the result is
  // undefined.
  const chosenId = (items.find(({ id }) => id === wantedId) ?? items[0])?.id
  const columns = columnsFor(chosenId)

  // When no template is left, the template box is disabled and falls back to the value of its
  // placeholder option, which is rendered only in that case. This keeps the box controlled, with a
  // matching option to show.
  return (
    <div className="tv-cert-catalog">
      <div className="tv-page-stack">
        <Card>
          <CardHeader
            title="Generate certificates"
            hint="Template → students → preview → publish (issue). Shared Documents preview workspace is not used here because PPTX issue/revoke/supersede stay on the certificate ledger."
          />
          <CardBody>
            <GenerationSteps steps={['Template', 'Students', 'Preview', 'Publish']} current={step} />
          </CardBody>
        </Card>
        <Card>
          <CardHeader
            title="Certificate templates"
            hint="Select a template, then choose students below to generate and publish"
          />
          <CardBody>
            <div className="tv-grid tv-cert-catalog__choice">
              <Field label="Category">
                <Select value={category} onChange={({ target }) => onCategory(String(target.value))}>
                  <option value="all">All categories</option>
                  {categoryIds.map((id) => (
                    <option key={id} value={id}>
                      {certificateCategoryLabel(id)}
                    </option>
                  ))}
                </Select>
              </Field>
              <Field label="Template">
                <Select
                  value={chosenId ?? ''}
                  disabled={items.length === 0}
                  onChange={({ target }) => setWantedId(String(target.value))}
                >
                  {items.length === 0 && <option value="">No published templates</option>}
                  {items.map(({ id, name }) => (
                    <option key={id} value={id}>
                      {name}
                    </option>
                  ))}
                </Select>
              </Field>
            </div>
          </CardBody>
        </Card>
      </div>
      <div className="tv-page-stack">
        <Card>
          <CardHeader title="Catalog" hint={`${items.length} active`} />
          <DataList
            list={{ ...templates, status: items.length > 0 ? 'ready' : 'empty', items }}
            things="certificate templates"
            columns={columns}
            onOpen={({ id }) => setWantedId(id)}
            empty={{
              title: 'No published certificate templates',
              hint: 'No active certificate templates found for this institute.',
            }}
          />
        </Card>
        <RecommendationsCard instituteId={instituteId} />
      </div>
    </div>
  )
}
