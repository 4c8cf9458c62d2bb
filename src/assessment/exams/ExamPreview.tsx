import { FactList } from '../../shell/kit/FactList.tsx'
import { type ExamPlan, headerOf, plannedPapers } from './examPlan.ts'
import { formatExamDateRange, formatExamDayLabel, formatExamTimeRange } from './examWording.ts'
import type { ExamCatalogue } from './useExamCatalogue.ts'

/** Shows the exam as it will be saved. */
export function ExamPreview({ plan, catalogue }: { plan: ExamPlan; catalogue: ExamCatalogue }) {
  const { name, title, classScope, sectionIds, academicYearId, totalMarks, internalMarks, externalMarks } = plan
  const audience = catalogue.sectionsOfYear(academicYearId).filter(({ key }) => sectionIds.includes(key))
  const marks = [
    `total ${totalMarks}`,
    internalMarks !== null && `internal ${internalMarks}`,
    externalMarks !== null && `external ${externalMarks}`,
  ]
  return (
    <>
      <div>
        <h3 className="tv-exam-preview__name">{name.trim()}</h3>
        <FactList
          facts={[
            ['Timetable title', title.trim() || name],
            ['Header', headerOf(plan)],
            ['Dates', formatExamDateRange(plan)],
            ['Exam time', formatExamTimeRange(plan)],
            ['Marks', marks.filter(Boolean).join(' · ')],
            ['Audience', classScope === 'all' ? 'Entire academic year' : audience.map(({ label }) => label).join(', ')],
          ]}
        />
      </div>
      <section className="tv-stack tv-stack--tight">
        <h3 className="tv-strong">Subject papers (order-wise)</h3>
        <ol className="tv-exam-preview__papers">
          {plannedPapers(plan).map(({ subjectId, paperNumber, date }) => (
            <li key={subjectId}>
              <span>
                Paper {paperNumber}: <span className="tv-strong">{catalogue.subjectNames.get(subjectId)}</span>
              </span>
              <time dateTime={date} className="tv-muted tv-number tv-text-small">
                {formatExamDayLabel(date)}
              </time>
            </li>
          ))}
        </ol>
      </section>
      <p className="tv-muted tv-text-small">
        Create & publish notifies students, parents, and teachers and opens marks entry. Save as draft if you want to
        publish later from the exam timetable.
      </p>
    </>
  )
}
