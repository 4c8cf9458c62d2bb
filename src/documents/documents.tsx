import { MODULE_LABELS } from '../core/pages/pageLabels.ts'
import { HubPage } from '../shell/frame/HubPage.tsx'
import { DOCUMENT_VIEW_TABS } from './papers/documentViews.tsx'

const DocumentsPage = () => <HubPage name={MODULE_LABELS.documents} eyebrow="Institute" views={DOCUMENT_VIEW_TABS} />

export { DocumentsPage as component }
