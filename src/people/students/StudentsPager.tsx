import { counted } from '../../core/format/counted.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { usePrinting } from '../../shell/kit/usePrinting.ts'
import type { StudentPages } from './useStudentPages.ts'

interface StudentsPagerProps {
  students: StudentPages
  /** Which classes are shown, unless it is all of them. */
  filterLabel: string | null
  onShow: (index: number) => void
}

export function StudentsPager({ students, filterLabel, onShow }: StudentsPagerProps) {
  const { shown, countText, pages, list } = students
  const isPrinting = usePrinting()
  const show = (index: number) => {
    if (pages.isFetchNextPageError) void pages.fetchNextPage()
    onShow(index)
  }
  const printedText = pages.hasNextPage
    ? `Only the first ${list.items.length} students. "Export CSV" on the screen saves them all`
    : `All ${counted(countText, 'student')}`
  const range = isPrinting
    ? printedText
    : `Showing ${shown.first + 1}–${shown.first + shown.rows.length} of ${countText}`
  return (
    <nav aria-label="Pages" inert={pages.isPlaceholderData} className="tv-students__pager">
      <p className="tv-grow tv-number">
        {shown.rows.length === 0 ? 'No matches' : range}
        {filterLabel && ` · ${filterLabel}`}
      </p>
      {/* On phones, the scrolling list shows this error itself. */}
      {!list.pages && pages.isFetchNextPageError && (
        <p role="alert" className="tv-danger-text">
          More students could not be loaded.{' '}
          <button type="button" className="tv-link" onClick={() => void pages.fetchNextPage()}>
            Try again
          </button>
        </p>
      )}
      <div className="tv-btn-group">
        <Button type="button" size="sm" disabled={shown.index === 0} onClick={() => show(shown.index - 1)}>
          Previous
        </Button>
        <Button
          type="button"
          size="sm"
          disabled={shown.index === shown.count - 1}
          onClick={() => show(shown.index + 1)}
        >
          Next
        </Button>
      </div>
    </nav>
  )
}
