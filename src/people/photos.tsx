import { useInstituteContext } from '../core/institute/InstituteContext.tsx'
import { MODULE_LABELS } from '../core/pageLabels.ts'
import { AppShell } from '../shell/frame/AppShell.tsx'
import { ModuleHero } from '../shell/frame/ModuleHero.tsx'
import { Card } from '../shell/kit/Card.tsx'
import { CardBody } from '../shell/kit/CardBody.tsx'
import { useAddressFilters } from '../shell/useAddressFilters.ts'
import { PhotosPanel } from './photos/PhotosPanel.tsx'
import { PHOTO_FILTERS } from './photos/photoFilters.ts'
import './photos/photos.css'

function PhotosPage() {
  const { activeInstituteId } = useInstituteContext()
  const address = useAddressFilters(PHOTO_FILTERS)
  const subtitle = activeInstituteId ? 'Assign staff, student, and driver profile photos' : 'Profile photo management'
  return (
    <AppShell title={MODULE_LABELS.photos}>
      <ModuleHero eyebrow="People" title={MODULE_LABELS.photos} subtitle={subtitle} />
      {activeInstituteId ? (
        <PhotosPanel key={activeInstituteId} instituteId={activeInstituteId} {...address} />
      ) : (
        <Card>
          <CardBody>Select an institute to manage profile photos.</CardBody>
        </Card>
      )}
    </AppShell>
  )
}

export { PhotosPage as component }
