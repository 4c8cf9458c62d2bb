import { CircleHelp, Mail, Phone } from 'lucide-react'
import { readSetting } from '../../core/settings.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { Modal } from '../../shell/kit/panels/Modal.tsx'

const SUPPORT_CONTACT = {
  email: readSetting('VITE_SUPPORT_EMAIL'),
  phone: readSetting('VITE_SUPPORT_PHONE'),
  helpCenter: readSetting('VITE_SUPPORT_HELP_HOST'),
  hours: 'Mon – Fri, 9 AM – 6 PM IST',
}

const { email, phone, helpCenter, hours } = SUPPORT_CONTACT

const CARDS = [
  { icon: Mail, label: 'Email', text: email, href: `mailto:${email}` },
  { icon: Phone, label: 'Phone', text: phone, href: `tel:${phone.replace(/\s/g, '')}` },
  { icon: CircleHelp, label: 'Help Center', text: helpCenter, href: `https://${helpCenter}`, target: '_blank' },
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
        <p className="tv-muted tv-text-small">{hours} · Quote your Application ID when contacting us.</p>
      </div>
    </Modal>
  )
}
