/*
 * Decides between three outcomes from the list of academic years: nothing, a request to set an
 * active year, or a failed load with a retry. The checks run in that order, so an error is
 * reported only if there is no list at all.
 */
import { READ_ONLY_REASONS } from '../../core/access/readOnly.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useAcademicYearsListQuery } from '../../data/academics/academicYears.ts'
import { nextSetupStep, useSetupChecklist } from '../../data/dashboards/setupChecklist.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { AcademicYearsLink } from '../../shell/links/AcademicYearsLink.tsx'

/**
 * Warns when there is no active academic year. Hidden while creating one is the next set-up step, which is shown
 * anyway.
 */
export function AcademicYearCallout({ instituteId }: { instituteId: Uuid }) {
  const { data, isError, refetch } = useAcademicYearsListQuery(instituteId)
  const { state } = useSetupChecklist()
  // As long as the checklist is not ready this is false, so the callout then depends on the list
  // of years alone.
  const isNextStep = state.status === 'ready' && !state.isOpen && nextSetupStep(state)?.id === 'academic_year'
  // While the list is loading `data` is undefined, so this check does not match and the function
  // falls through to the last null below.
  if (isNextStep || data?.items.some(({ status }) => status === 'active')) return null
  // A list without an active year, including an empty one, leads here. A failed refetch that
  // leaves earlier data in place also ends here and not in the error card.
  if (data) {
    return (
      <Card>
        <CardHeader
          title="Academic year required"
          hint={READ_ONLY_REASONS.academic_year_locked.body}
          action={<AcademicYearsLink variant="primary">Set academic year</AcademicYearsLink>}
        />
      </Card>
    )
  }
  // No data and no error means the list is still on its way, so no warning appears too early.
  if (!isError) return null
  return (
    <Card>
      <CardHeader
        title="Academic year"
        hint="Could not load academic years. This is not the same as having no year configured."
        action={
          <Button type="button" size="sm" onClick={() => void refetch()}>
            Try again
          </Button>
        }
      />
    </Card>
  )
}
