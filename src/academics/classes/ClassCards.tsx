import type { Uuid } from '../../core/api/wireTypes.ts'
import type { AcademicYearListItem } from '../../data/academics/academicYears.ts'
import { useEnrollmentsListQuery } from '../../data/academics/enrollments.ts'
import { groupBy } from '../../data/byId.ts'
import type { ClassSectionListItem } from '../../data/classes/classes.ts'
import { ClassCard } from './ClassCard.tsx'
import { sectionsByYear, type YearOfSections } from './sectionsByYear.ts'

interface ClassCardsProps {
  instituteId: Uuid | null
  sections: ClassSectionListItem[]
  years: readonly AcademicYearListItem[]
  teacherTitle: string
}

/** Groups the cards by year, because every year has its own "Class 9 · Sec A". */
export function ClassCards({ sections, years, ...shared }: ClassCardsProps) {
  return sectionsByYear(sections, years).map((year) => <YearCards key={year.title} {...year} {...shared} />)
}

type YearCardsProps = YearOfSections & Pick<ClassCardsProps, 'instituteId' | 'teacherTitle'>

function YearCards({ instituteId, yearId, title, isOver, rows, teacherTitle }: YearCardsProps) {
  // Same query as on the enrollments page, so that the two share their cache.
  const { data } = useEnrollmentsListQuery(instituteId, { academicYearId: yearId }, yearId !== undefined && !isOver)
  const active = data?.items.filter(({ status }) => status === 'active')
  const bySection = active && groupBy(active, ({ sectionId }) => sectionId)
  return (
    <section className="tv-stack tv-classes-year">
      <h2 className={title ? 'tv-classes-year__title' : 'tv-visually-hidden'}>{title ?? 'Sections'}</h2>
      <ul className="tv-classes">
        {rows.map((section) => (
          <ClassCard
            key={section.id}
            section={section}
            students={bySection ? (bySection.get(section.id)?.length ?? 0) : null}
            teacherTitle={teacherTitle}
            isOver={isOver}
          />
        ))}
      </ul>
    </section>
  )
}
