import { type ErrorComponentProps, useRouter } from '@tanstack/react-router'
import { useEffect } from 'react'
import { Button } from '../kit/Button.tsx'
import { reloadIfFileMissing, retryPage } from './retryPage.ts'

export function RouteErrorPage({ error, reset }: ErrorComponentProps) {
  const router = useRouter()
  useEffect(() => void reloadIfFileMissing(error), [error])
  const retry = async () => {
    await retryPage(router)
    reset()
  }
  return (
    <div className="tv-message-page" role="alert">
      <h1 className="tv-message-page__title">Something went wrong</h1>
      <p className="tv-message-page__detail">{error instanceof Error ? error.message : ''}</p>
      <Button variant="primary" size="lg" className="tv-message-page__action" onClick={() => void retry()}>
        Try again
      </Button>
    </div>
  )
}
