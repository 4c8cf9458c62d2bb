import { Component, type ReactNode } from 'react'
import { Button } from '../kit/Button.tsx'
import { reloadIfFileMissing } from './retryPage.ts'

interface PageErrorBoundaryProps {
  children: ReactNode
  /** The path of the page. A new path clears the error, so that one page's failure does not hide the next page. */
  path: string
  /** Reloads what the page failed to load. */
  onRetry: () => Promise<void>
}

interface PageErrorBoundaryState {
  failure: { error: unknown } | null
  path?: string
}

/** Keeps the navigation usable when a page breaks. */
export class PageErrorBoundary extends Component<PageErrorBoundaryProps, PageErrorBoundaryState> {
  override state: PageErrorBoundaryState = { failure: null }

  static getDerivedStateFromError(error: unknown): Partial<PageErrorBoundaryState> {
    return { failure: { error } }
  }

  static getDerivedStateFromProps({ path }: PageErrorBoundaryProps, state: PageErrorBoundaryState) {
    return path === state.path ? null : { path, failure: null }
  }

  override componentDidCatch(error: unknown) {
    void reloadIfFileMissing(error)
  }

  override componentDidMount() {
    window.addEventListener('online', this.retry)
  }

  override componentWillUnmount() {
    window.removeEventListener('online', this.retry)
  }

  private readonly retry = () => {
    if (this.state.failure) void this.props.onRetry().then(() => this.setState({ failure: null }))
  }

  override render() {
    const { failure } = this.state
    if (!failure) return this.props.children
    const message = failure.error instanceof Error && failure.error.message
    return (
      <div className="tv-failure" role="alert">
        <h2 className="tv-failure__title">This page failed to load</h2>
        <p className="tv-failure__detail">{message || 'An unexpected error occurred.'}</p>
        <Button type="button" onClick={this.retry}>
          Try again
        </Button>
      </div>
    )
  }
}
