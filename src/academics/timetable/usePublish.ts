import type { Uuid } from '../../core/api/wireTypes.ts'
import { counted } from '../../core/format/counted.ts'
import { announce } from '../../data/notificationTemplates/announce.ts'
import { useWrite } from '../../shell/writes/useWrite.ts'
import { publishTimetableSection } from './timetableWrites.ts'

/** Returns a function that publishes the drafts of a section to its students and teachers. */
export function usePublish(instituteId: Uuid) {
  const { busy, write } = useWrite('timetable')
  const publish = (sectionId: Uuid, classLabel: string) =>
    void write(() => publishTimetableSection({ instituteId, sectionId }), {
      done({ activatedCount }) {
        if (activatedCount === 0) return 'Section timetable is already published'
        announce(({ notifyTimetablePublished }) => notifyTimetablePublished({ timetableId: sectionId, classLabel }))
        return `Published ${counted(activatedCount, 'period')} for ${classLabel}`
      },
      failed: 'Failed to publish timetable',
    })
  return { busy, publish }
}
