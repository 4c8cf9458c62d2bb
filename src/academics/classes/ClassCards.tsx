import type { AcademicYearListItem } from '../../data/academicYears.ts'
import type { ClassSectionListItem } from '../../data/classes.ts'
import { SkeletonBlock } from '../../shell/kit/SkeletonBlock.tsx'
import { ClassCard } from './ClassCard.tsx'
import { sectionsByYear } from './sectionsByYear.ts'

interface ClassCardsProps {
  sections: ClassSectionListItem[]
  years: readonly AcademicYearListItem[]
  teacherTitle: string
}

/** Every year has its own "Class 9 · Sec A": a heading tells whose cards follow. */
export function ClassCards({ sections, years, teacherTitle }: ClassCardsProps) {
  return sectionsByYear(sections, years).map(({ title, isOver, rows }) => (
    <section key={title} className="tv-stack tv-classes-year">
      {title && <h2 className="tv-classes-year__title">{title}</h2>}
      <ul className="tv-classes">
        {rows.map((section) => (
          <ClassCard key={section.id} section={section} teacherTitle={teacherTitle} isOver={isOver} />
        ))}
      </ul>
    </section>
  ))
}

export function ClassCardsSkeleton() {
  return (
    <div role="status" aria-label="Loading classes…" className="tv-classes">
      {Array.from({ length: 12 }, (_, index) => (
        <SkeletonBlock key={index} className="tv-classes__loading" />
      ))}
    </div>
  )
}
