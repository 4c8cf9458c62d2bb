import { Button, type ButtonProps } from '../kit/Button.tsx'
import { useWriteGuard } from './writeGuard.tsx'

interface WriteButtonProps extends Omit<ButtonProps, 'type' | 'onClick'> {
  onClick: () => unknown
}

/** Opens a form or dialog for a change, or shows why nothing may be changed now. */
export function WriteButton({ onClick, ...button }: WriteButtonProps) {
  const { guardWriteAction } = useWriteGuard()
  return <Button {...button} type="button" onClick={() => guardWriteAction(onClick)} />
}
