import { CalendarDays } from 'lucide-react'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { PageButtonLink } from '../../shell/links/PageLink.tsx'
import { reportCategoryDescription, STUDENT_REPORT_CATEGORIES } from './reportRules.ts'

interface ReportCategoriesProps {
  /** Id of the chosen category, or "all". */
  chosen: string
  onChoose: (category: string) => void
}

export function ReportCategories({ chosen, onChoose }: ReportCategoriesProps) {
  return (
    <Card className="tv-report-home">
      <CardHeader
        title="Student Reports Home"
        hint="Focused student export categories · year-scoped enrollment exports live under Academic Management"
      />
      <CardBody className="tv-stack tv-stack--tight">
        <fieldset aria-label="Category" className="tv-report-categories">
          {[{ id: 'all', label: 'All reports' }, ...STUDENT_REPORT_CATEGORIES].map(({ id, label }) => (
            <button
              key={id}
              type="button"
              aria-pressed={id === chosen}
              className="tv-report-category"
              onClick={() => onChoose(id)}
            >
              {label}
            </button>
          ))}
        </fieldset>
        <p className="tv-muted tv-text-small">{reportCategoryDescription(chosen)}</p>
        <div>
          <PageButtonLink to="/academic-management" search={{ view: 'years' }} size="sm">
            <CalendarDays aria-hidden="true" /> Academic years
          </PageButtonLink>
        </div>
      </CardBody>
    </Card>
  )
}
