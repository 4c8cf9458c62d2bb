import { Button, type ButtonProps } from './kit/Button.tsx'
import { useWriteGuard } from './writeGuard.tsx'

interface WriteButtonProps extends Omit<ButtonProps, 'type' | 'onClick'> {
  onClick: () => unknown
}

/** Opens what leads to a change, or tells why nothing may be changed now. */
export function WriteButton({ onClick, ...button }: WriteButtonProps) {
  const { guardWriteAction } = useWriteGuard()
  return <Button {...button} type="button" onClick={() => guardWriteAction(onClick)} />
}
