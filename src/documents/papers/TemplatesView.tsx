import { institutePage } from '../../shell/frame/institutePage.tsx'
import { PageStack } from '../../shell/kit/PageStack.tsx'
import { GenerationWizard } from './GenerationWizard.tsx'
import { TemplatesPanel } from './TemplatesPanel.tsx'
import './papers.css'

/** `templateId` is the template from which to generate documents. */
export const component = institutePage({ q: '', status: 'all', templateId: '' }, function TemplatesView(page) {
  const { instituteId, filters, setFilters } = page
  return (
    <PageStack>
      <GenerationWizard
        instituteId={instituteId}
        wantedId={filters.templateId}
        onWant={(templateId) => setFilters({ templateId })}
      />
      <TemplatesPanel instituteId={instituteId} filters={filters} onFilter={setFilters} />
    </PageStack>
  )
})
