import { useRef, useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useClosedYearRefusal } from '../../data/academics/useClosedYearRefusal.ts'
import type { ExamDto } from '../../data/assessment/exams.ts'
import { announce } from '../../data/notificationTemplates/announce.ts'
import { FormDialog } from '../../shell/form/FormDialog.tsx'
import { useForm } from '../../shell/form/useForm.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { ExamPlanFields } from './ExamPlanFields.tsx'
import { ExamPreview } from './ExamPreview.tsx'
import { BLANK_PLAN, type ExamPlan, examOfPlan, planErrors, withYear } from './examPlan.ts'
import type { ExamCatalogue } from './useExamCatalogue.ts'
import { useSaveExam } from './useSaveExam.ts'

interface CreateExamFormProps {
  instituteId: Uuid
  catalogue: ExamCatalogue
  onClose: () => void
}

function firstPlan({ years, sectionsOfYear }: ExamCatalogue): ExamPlan {
  const academicYearId = (years.find(({ status }) => status === 'active') ?? years[0])?.id ?? ''
  return {
    ...BLANK_PLAN,
    ...withYear(years, academicYearId),
    sectionIds: sectionsOfYear(academicYearId)
      .slice(0, 1)
      .map(({ key }) => key),
  }
}

/** Two steps: plan the exam, then check the preview and save it. */
export function CreateExamForm({ instituteId, catalogue, onClose }: CreateExamFormProps) {
  const refuseClosedYear = useClosedYearRefusal(instituteId)
  const [isPreview, setIsPreview] = useState(false)
  const publishes = useRef(false)
  const saveExam = useSaveExam(instituteId)
  const [blank] = useState(() => firstPlan(catalogue))
  const form = useForm({
    blank,
    keptAs: `exam ${instituteId}`,
    // The year, which the classes belong to.
    keepsStart: true,
    rules: planErrors,
    async send(plan) {
      const { academicYearId, isForClosedYear } = plan
      const advice = 'Go back and choose the year and the classes again.'
      if (!isForClosedYear) await refuseClosedYear(academicYearId, advice)
      return saveExam({ academicYearId, ...examOfPlan(plan, catalogue.sections) }, publishes.current)
    },
    changes: ['exams'],
    refreshAfterFailure: true,
    done(exam) {
      if (!publishes.current) return 'Exam created as draft — open the timetable to publish when ready'
      tellOfTimetable(exam)
      return 'Exam created and timetable published · marks entry opened for teachers'
    },
    failed: 'Failed to create exam',
    onClose,
  })
  const { busy } = form

  if (!isPreview) {
    const preview = () => {
      if (form.check()) setIsPreview(true)
    }
    return (
      <FormDialog key="plan" form={{ ...form, save: preview }} size="lg" title="Create exam" submitLabel="Preview">
        <ExamPlanFields form={form} catalogue={catalogue} />
      </FormDialog>
    )
  }

  function save(publish: boolean) {
    if (busy) return
    publishes.current = publish
    form.save()
  }
  return (
    <FormDialog
      key="preview"
      form={{ ...form, save: () => save(true) }}
      size="lg"
      title="Preview exam timetable"
      submitLabel={busy ? 'Publishing…' : 'Create & publish timetable'}
      extraAction={
        <>
          <Button type="button" disabled={busy} onClick={() => setIsPreview(false)}>
            Back
          </Button>
          <Button type="button" disabled={busy} onClick={() => save(false)}>
            {busy ? 'Creating…' : 'Save as draft'}
          </Button>
        </>
      }
    >
      <ExamPreview plan={form.values} catalogue={catalogue} />
    </FormDialog>
  )
}

function tellOfTimetable({ id, name, startDate, endDate }: ExamDto) {
  const dateRange = [...new Set([startDate, endDate])].join(' – ')
  announce(({ notifyExamTimetablePublished }) =>
    notifyExamTimetablePublished({ examId: id, examName: name, dateRange }),
  )
}
