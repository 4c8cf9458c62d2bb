import { useEffect, useRef, useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { LeaveWarning } from '../../shell/form/LeaveWarning.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { GenerationSteps } from '../GenerationSteps.tsx'
import { isPublished } from './batch.ts'
import { PreviewStep } from './PreviewStep.tsx'
import { StudentsStep } from './StudentsStep.tsx'
import { TemplateStep } from './TemplateStep.tsx'
import { useBatch } from './useBatch.ts'
import { usePaperTemplates } from './usePaperTemplates.ts'

const GENERATION_STEPS = ['Template', 'Students', 'Preview', 'Publish']

interface GenerationWizardProps {
  instituteId: Uuid | null
  /** Template id from the URL. */
  wantedId: string
  onWant: (templateId: Uuid) => void
}

/** Leads from a template to the published documents of many students. */
export function GenerationWizard({ instituteId, wantedId, onWant }: GenerationWizardProps) {
  const [selectedIds, setSelectedIds] = useState<ReadonlySet<Uuid>>(new Set())
  /**
   * The template confirmed in step 1. If it is archived meanwhile, the wizard returns to step 1 instead of using
   * another template.
   */
  const [acceptedId, setAcceptedId] = useState<Uuid | null>(null)
  const templates = usePaperTemplates(instituteId)
  const work = useBatch()
  const { batch, busy } = work

  const active = templates.items.filter(({ status }) => status === 'active')
  const template = active.find(({ id }) => id === wantedId) ?? active[0]
  const isDone = batch?.items.every(isPublished)
  const step = batch ? (isDone ? 4 : 3) : template && template.id === acceptedId ? 2 : 1

  // Scroll up, because the next step starts above the button that opened it.
  const head = useRef<HTMLDivElement>(null)
  useEffect(() => {
    head.current?.scrollIntoView({ block: 'nearest' })
  }, [step])

  return (
    <Card>
      <CardHeader title="Generate documents" hint="Template → students → preview → publish" />
      <div ref={head} className="tv-paper-steps">
        <GenerationSteps steps={GENERATION_STEPS} current={step} />
      </div>
      {step === 1 && (
        <TemplateStep
          templates={templates}
          active={active}
          chosen={template}
          onChoose={instituteId ? onWant : undefined}
          onContinue={() => {
            if (!template) return
            // Store the default choice in the URL, because a newer template could become the first one.
            onWant(template.id)
            setAcceptedId(template.id)
          }}
        />
      )}
      {step === 2 && (
        <StudentsStep
          instituteId={instituteId}
          template={template}
          selectedIds={selectedIds}
          onSelect={setSelectedIds}
          work={work}
          onBack={() => setAcceptedId(null)}
        />
      )}
      {batch && (
        <PreviewStep
          batch={batch}
          work={work}
          onDiscard={() => {
            setSelectedIds(new Set())
            setAcceptedId(null)
            void work.discard(batch)
          }}
        />
      )}
      {(busy || (batch && !isDone)) && <LeaveWarning />}
    </Card>
  )
}
