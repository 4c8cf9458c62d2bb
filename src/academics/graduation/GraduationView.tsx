import { useMemo } from 'react'
import { counted } from '../../core/format/counted.ts'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { resolveWritesEnabled } from '../../core/listState.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { Field } from '../../shell/kit/Field.tsx'
import { KpiCard } from '../../shell/kit/KpiCard.tsx'
import { KpiGrid } from '../../shell/kit/KpiGrid.tsx'
import { optionsOf } from '../../shell/kit/optionsOf.tsx'
import { PageStack } from '../../shell/kit/PageStack.tsx'
import { Select } from '../../shell/kit/Select.tsx'
import { type AddressFilters, useAddressFilters } from '../../shell/useAddressFilters.ts'
import { useWrite } from '../../shell/useWrite.ts'
import { graduateEnrollments } from '../promotion/promotionWrites.ts'
import { RosterTable, TickActions } from '../promotion/RosterTable.tsx'
import { studentColumns } from '../promotion/studentColumns.tsx'
import { useTicks } from '../promotion/useTicks.ts'
import { useYearRoster } from '../promotion/useYearRoster.ts'
import { classChoices, filterRoster, yearChoices } from '../promotion/yearClasses.ts'
import { finalClasses, inFinalClasses, sectionsOf } from './finalClasses.ts'
import '../academics.css'

/** As the address names them. A blank year is the active one. */
const GRADUATION_FILTERS = { yearId: '', classId: 'all', sectionId: 'all' }

const TEXTS = {
  loading: 'Loading graduation roster…',
  error: 'Unable to load graduation roster',
  empty: 'No final-class active enrollments for this year.',
}

function GraduationView() {
  const { activeInstituteId } = useInstituteContext()
  const address = useAddressFilters(GRADUATION_FILTERS)
  // Another institute starts afresh.
  return <Graduation key={activeInstituteId} {...address} />
}

function Graduation({ filters, setFilters }: AddressFilters<typeof GRADUATION_FILTERS>) {
  const institute = useInstituteContext()
  const { busy, write } = useWrite('enrollments', 'students')
  const roster = useYearRoster(filters.yearId)
  const { years, year, classes, list } = roster
  const finals = useMemo(() => finalClasses(classes.classes), [classes])
  const leavers = useMemo(() => inFinalClasses(list.items, finals), [list.items, finals])
  const candidates = useMemo(() => filterRoster(leavers, filters), [leavers, filters])
  const ticks = useTicks(candidates)
  const count = ticks.rows.length

  async function graduate() {
    if (!institute.activeInstituteId || !year) return
    const graduation = {
      instituteId: institute.activeInstituteId,
      academicYearId: year.id,
      enrollmentIds: ticks.rows.map(({ id }) => id),
    }
    const isDone = await write(() => graduateEnrollments(graduation), {
      done: ({ length }) => `Graduated ${counted(length, 'student')}`,
      failed: 'Graduation failed',
    })
    if (isDone) ticks.tick(ticks.rows, false)
  }

  return (
    <PageStack>
      <KpiGrid>
        <KpiCard label="Final-class candidates" value={candidates.length} />
        <KpiCard label="Selected" value={count} />
        <KpiCard label="Academic year" value={year?.label ?? '—'} />
        <KpiCard label="Final classes" value={finals.length} />
      </KpiGrid>
      <Card>
        <CardHeader
          title="Graduation"
          hint="Mark final-class enrollments as graduated"
          action={
            <TickActions count={candidates.length} things="candidates" ticks={ticks}>
              {resolveWritesEnabled(institute) && (
                <Button
                  type="button"
                  variant="primary"
                  loading={busy}
                  disabled={count === 0}
                  onClick={() => void graduate()}
                >
                  {busy ? 'Saving…' : `Graduate (${count})`}
                </Button>
              )}
            </TickActions>
          }
        />
        <CardBody className="tv-academics-fields">
          <Field label="Academic year" required>
            <Select
              value={year?.id ?? ''}
              onChange={({ target }) => {
                ticks.clear()
                setFilters({ ...GRADUATION_FILTERS, yearId: target.value })
              }}
            >
              {optionsOf(yearChoices(years))}
            </Select>
          </Field>
          <Field label="Class">
            <Select
              value={filters.classId}
              onChange={({ target }) => setFilters({ classId: target.value, sectionId: 'all' })}
            >
              {optionsOf([{ value: 'all', label: 'All final classes' }, ...classChoices(finals)])}
            </Select>
          </Field>
          <Field label="Section">
            <Select value={filters.sectionId} onChange={({ target }) => setFilters({ sectionId: target.value })}>
              {optionsOf([
                { value: 'all', label: 'All sections' },
                ...sectionsOf(filterRoster(leavers, { ...filters, sectionId: 'all' })),
              ])}
            </Select>
          </Field>
        </CardBody>
        <RosterTable
          roster={roster}
          rows={candidates}
          columns={studentColumns(ticks, (student) => student)}
          rowHeight={40}
          texts={TEXTS}
        />
      </Card>
    </PageStack>
  )
}

export { GraduationView as component }
