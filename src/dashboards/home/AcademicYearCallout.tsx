import type { Uuid } from '../../core/api/wireTypes.ts'
import { useAcademicYearsListQuery } from '../../data/academicYears.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'

/** That no year is active stands above every page, with the way to change it. */
export function AcademicYearCallout({ instituteId }: { instituteId: Uuid }) {
  const { data, isError, refetch } = useAcademicYearsListQuery(instituteId)
  if (data || !isError) return null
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
