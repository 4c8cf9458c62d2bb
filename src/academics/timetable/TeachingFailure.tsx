import { Button } from '../../shell/kit/Button.tsx'
import type { SectionTeaching } from './useSectionTeaching.ts'

export function TeachingFailure({ teaching }: { teaching: SectionTeaching }) {
  return (
    <div className="tv-row">
      <p role="status" className="tv-danger-text tv-text-small">
        Some subjects or teachers could not be loaded.
      </p>
      <Button type="button" size="sm" onClick={teaching.retry}>
        Try again
      </Button>
    </div>
  )
}
