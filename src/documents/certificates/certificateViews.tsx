import { Award, FileCheck } from 'lucide-react'
import { counted } from '../../core/format/counted.ts'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { isListKnown } from '../../core/listState.ts'
import type { CERTIFICATES_VIEW_CONFIG } from '../../core/pages/searchViews.ts'
import { useIssuedCertificatesQuery } from '../../data/documents/certificates.ts'
import type { HubView } from '../../shell/frame/HubPage.tsx'
import { type ListRows, useListRows } from '../../shell/kit/lists/listRows.ts'
import { type ListTexts, listStateText } from '../../shell/kit/lists/listStateText.ts'
import { lazyPage } from '../../shell/loading/lazyPage.tsx'
import { ISSUED_TEXTS, TEMPLATE_TEXTS } from './certificateTexts.ts'
import { component as TemplatesView } from './TemplatesView.tsx'
import { useCertificateTemplates } from './useCertificateTemplates.ts'

const countOf = (list: ListRows<unknown>, thing: string, texts: ListTexts) =>
  isListKnown(list) ? counted(list.countText, thing) : listStateText(list, texts)

function TemplateCount() {
  const { activeInstituteId } = useInstituteContext()
  return countOf(useCertificateTemplates(activeInstituteId), 'template', TEMPLATE_TEXTS)
}

function PublishedCount() {
  const { activeInstituteId } = useInstituteContext()
  return countOf(useListRows(useIssuedCertificatesQuery(activeInstituteId)), 'published certificate', ISSUED_TEXTS)
}

export const CERTIFICATE_VIEW_TABS: readonly HubView<(typeof CERTIFICATES_VIEW_CONFIG)['views'][number]>[] = [
  {
    view: 'templates',
    label: 'Templates',
    title: 'Certificate templates',
    subtitle: <TemplateCount />,
    icon: Award,
    content: TemplatesView,
  },
  {
    view: 'published',
    label: 'Published',
    title: 'Published certificates',
    subtitle: <PublishedCount />,
    icon: FileCheck,
    content: lazyPage(() => import('./PublishedView.tsx')),
  },
]
