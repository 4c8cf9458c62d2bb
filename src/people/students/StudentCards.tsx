import { useCallback, useEffect, useEffectEvent, useRef } from 'react'
import { formatSectionKeyLabel } from '../../data/gradeKeys.ts'
import type { StudentListItem } from '../../data/students.ts'
import { VirtualizedDirectoryList } from '../../shell/directory/VirtualizedDirectoryList.tsx'
import { useTextFactor } from '../../shell/textSize.tsx'
import { PeopleCard } from '../PeopleCard.tsx'
import { StudentRowMenu } from './StudentRowMenu.tsx'
import { StudentStatusBadge } from './StudentStatusBadge.tsx'
import { studentRowSubtitle } from './studentWording.ts'
import { useOpenStudent } from './useOpenStudent.ts'
import type { StudentPages } from './useStudentPages.ts'

const ROW_HEIGHT = 88

interface StudentCardsProps {
  students: StudentPages
  canWrite: boolean
}

/** The phone's form of the list. It scrolls through all rows that are loaded, and its end loads more. */
export function StudentCards({ students, canWrite }: StudentCardsProps) {
  const { pages, shown, list, mayFetch } = students
  const open = useOpenStudent()
  const box = useRef<HTMLDivElement>(null)
  const end = useRef<HTMLParagraphElement>(null)
  const rowHeight = ROW_HEIGHT * useTextFactor()
  const scrollArea = () => box.current?.firstElementChild ?? null

  useEffect(() => {
    scrollArea()?.scrollTo({ top: shown.first * rowHeight })
  }, [shown.first, rowHeight])

  const loadMore = useEffectEvent(() => void pages.fetchNextPage({ cancelRefetch: false }))
  useEffect(() => {
    if (!mayFetch || !end.current) return
    const observer = new IntersectionObserver((entries) => entries.at(-1)?.isIntersecting && loadMore(), {
      root: scrollArea(),
      // Ten rows ahead, so that a thumb rarely reaches the end.
      rootMargin: `0px 0px ${10 * ROW_HEIGHT}px`,
    })
    observer.observe(end.current)
    return () => observer.disconnect()
  }, [mayFetch])

  const renderRow = useCallback(
    (student: StudentListItem) => (
      <PeopleCard
        name={student.name}
        subtitle={studentRowSubtitle(student)}
        personId={student.id}
        photoAssetPath={student.photoAssetPath}
        status={<StudentStatusBadge student={student} />}
        meta={formatSectionKeyLabel(student.grade)}
        menu={canWrite && <StudentRowMenu student={student} />}
        onOpen={() => open(student)}
      />
    ),
    [canWrite, open],
  )

  return (
    <div ref={box}>
      <VirtualizedDirectoryList
        items={list.items}
        getKey={({ id }) => id}
        estimateRowHeight={ROW_HEIGHT}
        renderRow={renderRow}
        footer={
          pages.hasNextPage && (
            <p ref={end} className="tv-students__end">
              {pages.isFetchingNextPage ? 'Loading more…' : 'Scroll or open next page to load more'}
            </p>
          )
        }
      />
    </div>
  )
}
