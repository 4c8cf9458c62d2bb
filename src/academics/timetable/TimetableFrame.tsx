import type { ReactNode } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { counted } from '../../core/format/counted.ts'
import { summarizeTimetablePublish } from '../../data/academics/timetable.ts'
import { AppShell } from '../../shell/frame/AppShell.tsx'
import { PageToolbar } from '../../shell/kit/filters/PageToolbar.tsx'
import { CardsSkeleton } from '../../shell/kit/lists/CardsSkeleton.tsx'
import { RecordState } from '../../shell/kit/RecordState.tsx'
import { SkeletonBlock } from '../../shell/kit/SkeletonBlock.tsx'
import { type Timetables, useTimetableView } from './useTimetableView.ts'

const STATE_TEXTS = {
  loading: 'Loading timetable slots…',
  needsInstitute: 'Select an institute to load timetable.',
  forbidden: 'You do not have access to timetable for this institute.',
  error: 'Failed to load timetable.',
  empty: 'No timetable slots found for this institute.',
}

interface TimetableFrameProps {
  instituteId: Uuid | null
  title: string
  /** The buttons in the page's header, shown once the institute is known. */
  actions: ReactNode
  children: (timetables: Timetables) => ReactNode
}

/** The heading and loading states shared by the list of timetables and a single one. */
export function TimetableFrame({ instituteId, title, actions, children }: TimetableFrameProps) {
  const { state, timetables } = useTimetableView(instituteId)
  return (
    <AppShell
      eyebrow="Academics"
      title={title}
      subtitle={timetables ? summaryOf(timetables) : '…'}
      actions={instituteId && actions}
    >
      {timetables ? (
        children(timetables)
      ) : (
        <RecordState
          record={state}
          texts={STATE_TEXTS}
          skeleton={
            <>
              <PageToolbar>
                <SkeletonBlock className="tv-control--compact tv-w-lg" />
              </PageToolbar>
              <CardsSkeleton label={STATE_TEXTS.loading} className="tv-timetables" height="4.0625rem" count={30} />
            </>
          }
        />
      )}
    </AppShell>
  )
}

function summaryOf({ bundle: { slots, sections }, writesEnabled }: Timetables) {
  const { publishedCount } = summarizeTimetablePublish(sections)
  const access = writesEnabled ? 'Create / edit / delete slots' : 'Read-only'
  return `${access} · ${counted(sections.length, 'section')} · ${counted(slots.length, 'slot')} · ${publishedCount} published`
}
