import type { AcademicYearListItem } from '../../data/academicYears.ts'
import type { ClassSectionListItem } from '../../data/classes.ts'
import { ClassCard } from './ClassCard.tsx'
import { sectionsByYear } from './sectionsByYear.ts'

interface ClassCardsProps {
  sections: ClassSectionListItem[]
  years: readonly AcademicYearListItem[]
  teacherTitle: string
}

/** Every year has its own "Class 9 · Sec A": a heading tells whose cards follow. */
export function ClassCards({ sections, years, teacherTitle }: ClassCardsProps) {
  return sectionsByYear(sections, years).map(({ title, rows }) => (
    <section key={title} className="tv-stack">
      {title && <h2 className="tv-classes__year">{title}</h2>}
      <ul className="tv-classes">
        {rows.map((section) => (
          <ClassCard key={section.id} section={section} teacherTitle={teacherTitle} />
        ))}
      </ul>
    </section>
  ))
}
