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
  /** The template to generate from, as the address names it. */
  wantedId: string
  onWant: (templateId: Uuid) => void
}

/** Leads from a template to the published documents of many students. */
export function GenerationWizard({ instituteId, wantedId, onWant }: GenerationWizardProps) {
  const [selectedIds, setSelectedIds] = useState<ReadonlySet<Uuid>>(new Set())
  /** The template that somebody has gone on with. Archived meanwhile, it leads back to the choice: no other one is meant. */
  const [acceptedId, setAcceptedId] = useState<Uuid | null>(null)
  const templates = usePaperTemplates(instituteId)
  const work = useBatch()
  const { batch, busy } = work

  const active = templates.items.filter(({ status }) => status === 'active')
  const template = active.find(({ id }) => id === wantedId) ?? active[0]
  const isDone = batch?.items.every(isPublished)
  const step = batch ? (isDone ? 4 : 3) : template && template.id === acceptedId ? 2 : 1

  // The next step begins above the button that leads to it.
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
            // A newer one would else take its place as the first.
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
