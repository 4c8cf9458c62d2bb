import { useEffect } from 'react'
import { isListKnown } from '../../core/listState.ts'
import { institutePage } from '../../shell/frame/institutePage.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { ListPanel } from '../../shell/kit/lists/ListPanel.tsx'
import { PageStack } from '../../shell/kit/PageStack.tsx'
import { CatalogCards } from './CatalogCards.tsx'
import { type CertificateTemplate, categoryNameOf, prepareCertificateCatalogue } from './catalogue.ts'
import { TEMPLATE_TEXTS } from './certificateTexts.ts'
import { IssueSection } from './IssueSection.tsx'
import { inNumberingTurn } from './numberingTurn.ts'
import { useCertificateTemplates } from './useCertificateTemplates.ts'
import { useIssuableTemplates } from './useIssuableTemplates.ts'
import './certificates.css'

export const component = institutePage({ category: 'all' }, function TemplatesView(page) {
  const { instituteId, filters, setFilters } = page
  useEffect(() => {
    prepareCertificateCatalogue()
    // Loads records from the database that did not fit into local storage.
    void inNumberingTurn(() => {})
  }, [])
  const templates = useCertificateTemplates(instituteId)
  const { designs, categories } = useIssuableTemplates()

  if (!instituteId || !isListKnown(templates)) {
    return (
      <Card>
        <CardHeader title="Certificate templates" hint="Certificate template library" />
        <ListPanel list={templates} things="certificate templates" texts={TEMPLATE_TEXTS} />
      </Card>
    )
  }
  const { category } = filters
  // The category filter applies to the service's templates and to the designs. Its value can be a category's id or name,
  // because the service stores names.
  const isChosen = ({ categoryId }: CertificateTemplate) =>
    ['all', categoryId, categoryNameOf(categories, categoryId)].includes(category)
  const offered = designs.filter(isChosen)
  return (
    <PageStack>
      <CatalogCards
        instituteId={instituteId}
        templates={templates}
        category={category}
        onCategory={(chosen) => setFilters({ category: chosen })}
        step={offered.length > 0 ? 2 : 1}
      />
      <IssueSection instituteId={instituteId} designs={offered} categories={categories} />
    </PageStack>
  )
})
