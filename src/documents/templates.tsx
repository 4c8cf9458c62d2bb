import { MODULE_LABELS } from '../core/pages/pageLabels.ts'
import { HubPage } from '../shell/frame/HubPage.tsx'
import { CERTIFICATE_VIEW_TABS } from './certificates/certificateViews.tsx'

const CertificateTemplatesPage = () => (
  <HubPage name={MODULE_LABELS.certificates} eyebrow="Institute" views={CERTIFICATE_VIEW_TABS} />
)

export { CertificateTemplatesPage as component }
