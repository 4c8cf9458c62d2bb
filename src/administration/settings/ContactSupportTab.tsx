import { ArrowUpRight, CircleHelp, type LucideIcon, Mail, Phone } from 'lucide-react'
import type { ReactNode } from 'react'
import { SUPPORT_EMAIL, SUPPORT_HOURS, SUPPORT_PHONE_DIAL, SUPPORT_PHONE_DISPLAY } from '../../core/supportContact.ts'
import { IconChip } from '../../shell/frame/IconChip.tsx'
import { Button } from '../../shell/kit/Button.tsx'
import { ButtonAnchor } from '../../shell/kit/ButtonLink.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { PageStack } from '../../shell/kit/PageStack.tsx'
import { SupportMessageForm } from './SupportMessageForm.tsx'
import './support.css'

/** Support channels. Those without an address in the build settings are left out. */
const CHANNELS = [
  {
    icon: Mail,
    title: 'Email Support',
    value: SUPPORT_EMAIL,
    hint: 'We reply within 4 business hours',
    action: 'Send email',
    href: `mailto:${SUPPORT_EMAIL}`,
  },
  {
    icon: Phone,
    title: 'Phone Support',
    value: SUPPORT_PHONE_DISPLAY,
    hint: SUPPORT_HOURS,
    action: 'Call now',
    href: `tel:${SUPPORT_PHONE_DIAL}`,
  },
].filter(({ value }) => value)

export function ContactSupportTab({ onOpenHelp }: { onOpenHelp: () => void }) {
  return (
    <PageStack>
      <div className="tv-grid tv-grid--fit">
        {CHANNELS.map(({ action, href, value, ...channel }) => (
          <ContactCard key={href} {...channel} value={<a href={href}>{value}</a>}>
            <ButtonAnchor size="sm" variant="ghost" href={href}>
              {action} <ArrowUpRight aria-hidden="true" />
            </ButtonAnchor>
          </ContactCard>
        ))}
        <ContactCard
          icon={CircleHelp}
          title="Help Center"
          hint="Guides, tutorials, and common questions"
          value={
            <button type="button" onClick={onOpenHelp}>
              In-app guides & FAQs
            </button>
          }
        >
          <Button type="button" size="sm" onClick={onOpenHelp}>
            Open help center
          </Button>
        </ContactCard>
      </div>
      {SUPPORT_EMAIL && <SupportMessageForm />}
      <Card>
        <CardHeader title="Follow Us" hint="Social channels will appear here when available" />
        <CardBody className="tv-muted">No channels yet.</CardBody>
      </Card>
    </PageStack>
  )
}

interface ContactCardProps {
  icon: LucideIcon
  title: string
  hint: string
  /** A link or button that leads to the same place as the button below it. */
  value: ReactNode
  children: ReactNode
}

function ContactCard({ icon, title, hint, value, children }: ContactCardProps) {
  return (
    <Card>
      <CardBody className="tv-contact-card">
        <IconChip icon={icon} size="sm" />
        <div className="tv-grow">
          <p className="tv-muted tv-text-small">{title}</p>
          <p className="tv-contact-card__value">{value}</p>
          <p className="tv-muted tv-text-tiny">{hint}</p>
          <div className="tv-contact-card__action">{children}</div>
        </div>
      </CardBody>
    </Card>
  )
}
