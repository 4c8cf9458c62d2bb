import { Award, FileCheck } from 'lucide-react'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import type { CERTIFICATES_VIEW_CONFIG } from '../../core/searchViews.ts'
import { useIssuedCertificatesQuery } from '../../data/certificates.ts'
import type { HubView } from '../../shell/frame/HubPage.tsx'
import { useListRows } from '../../shell/kit/lists/listRows.ts'
import { lazyPage } from '../../shell/lazyPage.tsx'
import { useCertificateTemplates } from './useCertificateTemplates.ts'

function TemplateCount() {
  const { activeInstituteId } = useInstituteContext()
  return `${useCertificateTemplates(activeInstituteId).countText} templates`
}

function PublishedCount() {
  const { activeInstituteId } = useInstituteContext()
  return `${useListRows(useIssuedCertificatesQuery(activeInstituteId)).countText} published certificates`
}

export const CERTIFICATE_VIEW_TABS: readonly HubView<(typeof CERTIFICATES_VIEW_CONFIG)['views'][number]>[] = [
  {
    view: 'templates',
    label: 'Templates',
    shortLabel: 'Templates',
    title: 'Certificate templates',
    subtitle: <TemplateCount />,
    icon: Award,
    content: lazyPage(() => import('./TemplatesView.tsx')),
  },
  {
    view: 'published',
    label: 'Published',
    shortLabel: 'Published',
    title: 'Published certificates',
    subtitle: <PublishedCount />,
    icon: FileCheck,
    content: lazyPage(() => import('./PublishedView.tsx')),
  },
]
