import { FileCheck, FileText } from 'lucide-react'
import { counted } from '../../core/format/counted.ts'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import type { DOCUMENTS_VIEW_CONFIG } from '../../core/pages/searchViews.ts'
import type { HubView } from '../../shell/frame/HubPage.tsx'
import { listStateText } from '../../shell/kit/lists/listStateText.ts'
import { lazyPage } from '../../shell/loading/lazyPage.tsx'
import { component as TemplatesView } from './TemplatesView.tsx'
import { TEMPLATE_TEXTS, usePaperTemplates } from './usePaperTemplates.ts'

function TemplateCount() {
  const templates = usePaperTemplates(useInstituteContext().activeInstituteId)
  return listStateText(templates, TEMPLATE_TEXTS) ?? counted(templates.countText, 'document template')
}

export const DOCUMENT_VIEW_TABS: readonly HubView<(typeof DOCUMENTS_VIEW_CONFIG)['views'][number]>[] = [
  {
    view: 'templates',
    label: 'Templates',
    title: 'Document templates',
    subtitle: <TemplateCount />,
    icon: FileText,
    content: TemplatesView,
  },
  {
    view: 'published',
    label: 'Published',
    title: 'Published documents',
    subtitle: 'Search, review, edit, and republish previously published documents',
    icon: FileCheck,
    content: lazyPage(() => import('./PublishedView.tsx')),
  },
]
