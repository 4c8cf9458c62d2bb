import { ChevronDown, FileBadge, Phone, Rocket, Users } from 'lucide-react'
import { useId, useState } from 'react'
import { MODULE_LABELS } from '../../core/pages/pageLabels.ts'
import { IconChip } from '../../shell/frame/IconChip.tsx'
import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { PageStack } from '../../shell/kit/PageStack.tsx'
import { FAQS } from './faqs.ts'
import './support.css'

const { students, certificates, documents, home, institute } = MODULE_LABELS

const GUIDES = [
  {
    icon: Users,
    title: 'Students and admissions',
    body: `${students} in the sidebar is where students are added, imported in bulk and managed.`,
  },
  {
    icon: FileBadge,
    title: 'Documents and certificates',
    body: `Transfer certificates, letters and reports are made under ${documents}, all other certificates under ${certificates}.`,
  },
  {
    icon: Rocket,
    title: 'Getting started',
    body: `${home} shows the key figures of the day. Then fill in the ${institute} profile: the public sees it as your branding.`,
  },
]

export function HelpCenterTab({ onOpenContact }: { onOpenContact: () => void }) {
  return (
    <PageStack>
      <Card>
        <CardHeader title="Help center" hint="Guides and shortcuts for Tavrin Admin" />
        <CardBody className="tv-grid tv-grid--fit">
          {GUIDES.map(({ icon, title, body }) => (
            <div key={title} className="tv-guide">
              <IconChip icon={icon} size="sm" variant="soft" />
              <div>
                <p className="tv-strong">{title}</p>
                <p className="tv-muted tv-text-small">{body}</p>
              </div>
            </div>
          ))}
        </CardBody>
      </Card>
      <Card>
        <CardHeader title="Frequently asked questions" hint="Common queries about using Tavrin Admin" />
        <div className="tv-faqs">
          {FAQS.map(({ q, a }) => (
            <FaqItem key={q} q={q} a={a} />
          ))}
        </div>
      </Card>
      <Card>
        <CardHeader
          title="Need more help?"
          action={
            <Button type="button" onClick={onOpenContact}>
              <Phone aria-hidden="true" /> Contact support
            </Button>
          }
        />
      </Card>
    </PageStack>
  )
}

function FaqItem({ q, a }: { q: string; a: string }) {
  const id = useId()
  const [isOpen, setIsOpen] = useState(false)
  return (
    <div className="tv-faqs__item">
      <button
        type="button"
        aria-expanded={isOpen}
        aria-controls={id}
        className="tv-faqs__question"
        onClick={() => setIsOpen(!isOpen)}
      >
        {q}
        <ChevronDown aria-hidden="true" />
      </button>
      <p id={id} hidden={!isOpen} className="tv-faqs__answer">
        {a}
      </p>
    </div>
  )
}
