import { Hammer } from 'lucide-react'
import { Card } from '../shell/kit/Card.tsx'
import { EmptyState } from '../shell/kit/EmptyState.tsx'

/** Stands for the views that are still to be built: `lazyPage(() => import('./students/StudentFeesView.tsx'))` follows. */
export function ViewNotAvailableYet() {
  return (
    <Card>
      <EmptyState
        icon={<Hammer />}
        title="Not available yet"
        hint="We are still building this page. It opens here as soon as it is ready."
      />
    </Card>
  )
}
