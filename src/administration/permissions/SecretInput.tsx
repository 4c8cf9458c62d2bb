import { Eye, EyeOff } from 'lucide-react'
import { useState } from 'react'
import { TextInput, type TextInputProps } from '../../shell/kit/fields/TextInput.tsx'
import { IconButton } from '../../shell/kit/IconButton.tsx'

/**
 * Input for another user's password. "new-password" keeps the browser from filling in the admin's own password or
 * replacing it with this one.
 */
export function SecretInput(props: Omit<TextInputProps, 'type' | 'autoComplete'>) {
  const [isShown, setIsShown] = useState(false)
  return (
    <div className="tv-secret-input">
      <TextInput {...props} type={isShown ? 'text' : 'password'} autoComplete="new-password" />
      <IconButton
        label={isShown ? 'Hide password' : 'Show password'}
        size="sm"
        className="tv-secret-input__eye"
        onClick={() => setIsShown(!isShown)}
      >
        {isShown ? <EyeOff /> : <Eye />}
      </IconButton>
    </div>
  )
}
