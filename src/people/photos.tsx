import { MODULE_LABELS } from '../core/pages/pageLabels.ts'
import { AppShell } from '../shell/frame/AppShell.tsx'
import { institutePage } from '../shell/frame/institutePage.tsx'
import { Card } from '../shell/kit/Card.tsx'
import { CardBody } from '../shell/kit/CardBody.tsx'
import { PhotosPanel } from './photos/PhotosPanel.tsx'
import { PHOTO_FILTERS } from './photos/photoFilters.ts'
import './photos/photos.css'

export const component = institutePage(PHOTO_FILTERS, function PhotosPage({ instituteId, filters, setFilters }) {
  const subtitle = instituteId ? 'Assign staff, student, and driver profile photos' : 'Profile photo management'
  return (
    <AppShell eyebrow="People" title={MODULE_LABELS.photos} subtitle={subtitle}>
      {instituteId ? (
        <PhotosPanel instituteId={instituteId} filters={filters} setFilters={setFilters} />
      ) : (
        <Card>
          <CardBody>Select an institute to manage profile photos.</CardBody>
        </Card>
      )}
    </AppShell>
  )
})
