import { CircleHelp, Mail, Phone } from 'lucide-react'
import {
  SUPPORT_EMAIL,
  SUPPORT_HELP_HOST,
  SUPPORT_HOURS,
  SUPPORT_PHONE_DIAL,
  SUPPORT_PHONE_DISPLAY,
} from '../../core/supportContact.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { Modal } from '../../shell/kit/panels/Modal.tsx'

const CARDS = [
  { icon: Mail, label: 'Email', text: SUPPORT_EMAIL, href: `mailto:${SUPPORT_EMAIL}` },
  { icon: Phone, label: 'Phone', text: SUPPORT_PHONE_DISPLAY, href: `tel:${SUPPORT_PHONE_DIAL}` },
  {
    icon: CircleHelp,
    label: 'Help Center',
    text: SUPPORT_HELP_HOST,
    href: `https://${SUPPORT_HELP_HOST}`,
    target: '_blank',
  },
].filter(({ text }) => text)

export function SupportContactDialog({ onClose }: { onClose: () => void }) {
  return (
    <Modal
      open
      size="sm"
      title="Contact Support"
      subtitle="We're here to help with your application"
      onClose={onClose}
      footer={<Button onClick={onClose}>Close</Button>}
    >
      <div className="tv-support">
        {CARDS.map(({ icon: Icon, label, text, href, target }) => (
          <a key={label} href={href} target={target} rel="noopener noreferrer" className="tv-support__card">
            <Icon aria-hidden />
            <span>
              <span className="tv-support__label">{label}</span>
              {text}
            </span>
          </a>
        ))}
        <p className="tv-muted tv-text-small">{SUPPORT_HOURS} · Quote your Application ID when contacting us.</p>
      </div>
    </Modal>
  )
}
