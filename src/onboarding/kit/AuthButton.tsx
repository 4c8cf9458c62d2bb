import { Children, isValidElement, type ReactNode } from 'react'
import { Button, type ButtonProps } from '../../shell/kit/Button.tsx'

interface AuthButtonProps extends Omit<ButtonProps, 'size' | 'variant'> {
  variant?: 'primary' | 'outline' | 'ghost'
  size?: 'sm' | 'md'
  fullWidth?: boolean
}

/** Label while loading: the button's own text, so "Continue" with an arrow becomes "Continue…". */
function busyLabel(children: ReactNode): string {
  const parts = Children.toArray(children)
  const words = parts
    .filter((part) => typeof part === 'string' || typeof part === 'number')
    .join('')
    .trim()
  if (words) return `${words}…`
  const first = parts[0]
  if (isValidElement<{ children?: ReactNode }>(first) && first.props.children) return busyLabel(first.props.children)
  return 'Please wait…'
}

export function AuthButton({
  variant = 'primary',
  size = 'md',
  fullWidth = true,
  type = 'button',
  loading = false,
  className = '',
  children,
  ...rest
}: AuthButtonProps) {
  return (
    <Button
      {...rest}
      type={type}
      variant={variant}
      size={size === 'md' ? 'lg' : 'md'}
      loading={loading}
      className={`tv-auth-button ${fullWidth ? 'tv-auth-button--full' : ''} ${className}`}
    >
      {loading ? busyLabel(children) : children}
    </Button>
  )
}
