import { useMemo, useState } from 'react'
import { counted } from '../../core/format/counted.ts'
import type { EnrollmentListItem } from '../../data/academics/enrollments.ts'
import { institutePage } from '../../shell/frame/institutePage.tsx'
import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { optionsOf } from '../../shell/kit/fields/optionsOf.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { KpiCard } from '../../shell/kit/KpiCard.tsx'
import { KpiGrid } from '../../shell/kit/KpiGrid.tsx'
import { DataList } from '../../shell/kit/lists/DataList.tsx'
import { useListRows } from '../../shell/kit/lists/listRows.ts'
import { TickActions } from '../../shell/kit/lists/TickActions.tsx'
import { ListTicks } from '../../shell/kit/lists/TickedName.tsx'
import { useTicks } from '../../shell/kit/lists/useTicks.ts'
import { PageStack } from '../../shell/kit/PageStack.tsx'
import { ConfirmDialog } from '../../shell/kit/panels/ConfirmDialog.tsx'
import { useWrite } from '../../shell/writes/useWrite.ts'
import { leftOutText } from '../roster/openEnrollments.ts'
import { runningYearDoubt } from '../roster/runningYearDoubt.ts'
import { studentColumns } from '../roster/studentColumns.tsx'
import { useYearRoster } from '../roster/useYearRoster.ts'
import { classChoices, filterRoster, knownFilters, yearChoices } from '../roster/yearClasses.ts'
import { finalClasses, inFinalClasses, sectionsOf } from './finalClasses.ts'
import { graduateEnrollments } from './graduationWrites.ts'
import '../roster/roster.css'

/** The page's filters by URL parameter. A blank year means the one that is ending. */
const GRADUATION_FILTERS = { yearId: '', classId: 'all', sectionId: 'all' }

const COLUMNS = studentColumns((student: EnrollmentListItem) => student)

export const component = institutePage(GRADUATION_FILTERS, function GraduationView(page) {
  const { instituteId, filters, setFilters } = page
  const { busy, write } = useWrite('enrollments', 'students')
  const roster = useYearRoster(instituteId, filters.yearId)
  const { years, year, classes, students } = roster
  const finals = useMemo(() => finalClasses(classes.classes), [classes])
  const leavers = useMemo(() => inFinalClasses(students, classes.classes), [students, classes])
  const { classId, sectionId } = knownFilters(filters, { ...classes, classes: finals })
  const candidates = useMemo(() => filterRoster(leavers, { classId, sectionId }), [leavers, classId, sectionId])
  const ticks = useTicks(candidates)
  const list = useListRows(roster.query, () => candidates)
  const count = ticks.rows.length
  const [doubt, setDoubt] = useState<string | null>(null)

  function askOrGraduate() {
    const found = runningYearDoubt(year, ticks.rows)
    setDoubt(found)
    if (!found) void graduate()
  }

  async function graduate() {
    if (!instituteId || !year) return
    const graduation = {
      instituteId,
      academicYearId: year.id,
      enrollmentIds: ticks.rows.map(({ id }) => id),
    }
    const isDone = await write(() => graduateEnrollments(graduation), {
      done: ({ length }) => `Graduated ${counted(length, 'student')}${leftOutText(count, length)}`,
      failed: 'Graduation failed',
      // Refetch the list after a failure, because the service may have refused students whom a colleague has changed.
      refreshAfterFailure: true,
    })
    if (isDone) ticks.clear()
    setDoubt(null)
  }

  return (
    <PageStack>
      <KpiGrid>
        <KpiCard label="Final-class candidates" value={list.countText} />
        <KpiCard label="Selected" value={count} />
        <KpiCard label="Academic year" value={year?.label ?? '—'} />
        <KpiCard label="Final classes" value={finals.length} />
      </KpiGrid>
      <Card className="tv-academics-roster">
        <CardHeader
          title="Graduation"
          hint="Mark final-class enrollments as graduated"
          action={
            <TickActions countText={counted(list.countText, 'candidate')} ticks={ticks}>
              {instituteId && (
                <Button type="button" variant="primary" loading={busy} disabled={count === 0} onClick={askOrGraduate}>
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
            <Select value={classId} onChange={({ target }) => setFilters({ classId: target.value, sectionId: 'all' })}>
              {optionsOf([{ value: 'all', label: 'All final classes' }, ...classChoices(finals)])}
            </Select>
          </Field>
          <Field label="Section">
            <Select value={sectionId} onChange={({ target }) => setFilters({ sectionId: target.value })}>
              {optionsOf([
                { value: 'all', label: 'All sections' },
                ...sectionsOf(filterRoster(leavers, { classId, sectionId: 'all' })),
              ])}
            </Select>
          </Field>
        </CardBody>
        <ListTicks value={ticks}>
          <DataList
            list={list}
            things="students"
            texts={{ loading: 'Loading graduation roster…', error: 'Unable to load graduation roster' }}
            empty={{ title: 'No final-class active enrollments for this year.' }}
            columns={COLUMNS}
            rowHeight={48}
            cardHeight={95}
          />
        </ListTicks>
      </Card>
      {doubt && (
        <ConfirmDialog
          title="Graduate before the year has ended?"
          confirmLabel={`Graduate (${count})`}
          danger
          busy={busy}
          onConfirm={() => void graduate()}
          onClose={() => setDoubt(null)}
        >
          {doubt}
        </ConfirmDialog>
      )}
    </PageStack>
  )
})
