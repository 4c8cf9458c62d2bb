import { type ReactNode, useRef, useState } from 'react'
import { Button, type ButtonProps } from '../kit/Button.tsx'
import { useFailureToast } from '../toast/useFailureToast.ts'

interface TaskButtonProps extends Omit<ButtonProps, 'type' | 'loading' | 'onClick'> {
  icon?: ReactNode
  run: () => Promise<unknown>
  /** Error message for a failure that gives no reason. */
  failed: string
}

/** For actions that change nothing, such as a download or a print. Users who may only read can use it as well. */
export function TaskButton({ icon, run, failed, children, ...button }: TaskButtonProps) {
  const toastFailure = useFailureToast()
  const [busy, setBusy] = useState(false)
  const dismissFailure = useRef(() => {})

  async function start() {
    setBusy(true)
    dismissFailure.current()
    try {
      await run()
    } catch (error) {
      dismissFailure.current = toastFailure(error, failed)
    }
    setBusy(false)
  }

  return (
    <Button {...button} type="button" loading={busy} onClick={() => void start()}>
      {!busy && icon} {children}
    </Button>
  )
}
