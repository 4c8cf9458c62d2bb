import { useRef, useState } from 'react'
import { sendFirst } from '../../core/api/sendEach.ts'
import type { MarksEntryItem } from '../../data/assessment/marks.ts'
import { useForm } from '../../shell/form/useForm.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { NumberField } from '../../shell/kit/fields/NumberField.tsx'
import { takeFieldFocus } from '../../shell/kit/panels/takeFocus.ts'
import { sheetOwner } from './marksColumns.tsx'
import { submitMarksEntry, updateMarksEntry } from './marksWrites.ts'
import { ScoreGrid } from './ScoreGrid.tsx'
import { ScoresDialog } from './ScoresDialog.tsx'
import { changedScores, enteredScore, type ScoreValues, scoreCells, totalErrors } from './scoreEntry.ts'

interface EditScoresDialogProps {
  sheet: MarksEntryItem
  onClose: () => void
}

export function EditScoresDialog({ sheet, onClose }: EditScoresDialogProps) {
  const { id, students, hasParts } = sheet
  const submits = useRef(false)
  const form = useForm<ScoreValues, unknown>({
    blank: { ...scoreCells(students), maxMarks: sheet.maxMarks },
    keptAs: `marks ${id}`,
    rules: (values) => ({
      ...totalErrors(students, values, hasParts),
      maxMarks: !values.maxMarks && 'Max marks must be at least 1',
    }),
    send: async (values) => {
      await saveScores(values)
      if (submits.current) await submitMarksEntry(id)
    },
    changes: ['marks'],
    done: () => (submits.current ? 'Marks updated and submitted' : 'Marks updated'),
    failed: 'Failed to update marks',
    refreshAfterFailure: true,
    onClose,
  })

  /**
   * Whether the form opened with restored scores, for example after a phone discarded the page. The sheet may have
   * changed since.
   */
  const [isRestored] = useState(form.isChanged)

  // Chosen once, so that no line disappears after marks were typed into it.
  const [hidden] = useState(() => {
    const rows = students.filter((row) => row.isLeftOver && changedScores([row], form.values).length === 0)
    return new Set(rows.map(({ enrollmentId }) => enrollmentId))
  })
  const rows = students.filter(({ enrollmentId }) => !hidden.has(enrollmentId))

  async function saveScores(values: ScoreValues) {
    const scores = changedScores(students, values)
    const maxMarks = values.maxMarks === sheet.maxMarks ? undefined : (values.maxMarks ?? undefined)
    if (scores.length === 0 && maxMarks === undefined) return
    const saving = updateMarksEntry(id, {
      maxMarks,
      scores: scores.length > 0 ? scores : undefined,
      allScores: students.map((row) => ({ studentId: row.studentId, ...enteredScore(row, values, hasParts) })),
    })
    await (submits.current ? sendFirst(saving) : saving)
  }

  function save(andSubmit: boolean) {
    submits.current = andSubmit
    form.save()
  }

  return (
    <ScoresDialog form={form} title="Edit mark entry" subtitle={`${sheet.subject} · ${sheetOwner(sheet)}`} save={save}>
      {isRestored && form.isChanged && (
        <div role="status" className="tv-status-strip tv-status-strip--warning">
          <span className="tv-status-strip__text">Your unsaved scores have been restored.</span>
          <Button type="button" size="sm" onClick={form.startAgain}>
            Discard them
          </Button>
        </div>
      )}
      <Field label="Max marks" required error={form.errors.maxMarks} className="tv-w-sm">
        <NumberField {...form.field('maxMarks')} min={1} decimals={2} />
      </Field>
      <ScoreGrid ref={takeFieldFocus} form={form} rows={rows} hasParts={hasParts} />
    </ScoresDialog>
  )
}
