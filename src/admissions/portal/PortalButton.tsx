import { ExternalLink } from 'lucide-react'
import type { ButtonProps } from '../../shell/kit/Button.tsx'
import { TaskButton } from '../../shell/writes/TaskButton.tsx'
import { type Destination, openPortal, type Portal } from './handoff.ts'
import { sendProfileTo } from './sendProfile.ts'

interface PortalButtonProps extends Pick<ButtonProps, 'variant' | 'children'> {
  portal: Portal
  destination: Destination
}

/** Opens a portal of the platform in its own window. */
export function PortalButton({ portal, destination, ...button }: PortalButtonProps) {
  async function open() {
    const opened = await openPortal(portal, destination)
    if (opened && portal === 'admissions') sendProfileTo(opened)
  }
  return (
    <TaskButton {...button} icon={<ExternalLink aria-hidden="true" />} run={open} failed="The portal did not open" />
  )
}
