import { Hammer } from 'lucide-react'
import { useRoutePermission } from '../core/access/permissions.ts'
import { useAuth } from '../core/auth/AuthProvider.tsx'
import { pageLabelFor } from '../core/pageLabels.ts'
import { useShownPath } from '../shell/frame/routerState.ts'
import { ButtonLink } from '../shell/kit/ButtonLink.tsx'

function NotAvailableYetPage() {
  const label = pageLabelFor(useShownPath())
  const mayGoHome = useRoutePermission(useAuth().user, '/') !== 'none'
  return (
    <div className="tv-message-page">
      <span className="tv-message-page__icon">
        <Hammer aria-hidden />
      </span>
      <h1 className="tv-message-page__title">{label} is not available yet</h1>
      <p className="tv-message-page__detail">We are still building this page. It opens here as soon as it is ready.</p>
      {mayGoHome && (
        <ButtonLink to="/" size="lg" className="tv-message-page__action">
          Back to Home
        </ButtonLink>
      )}
    </div>
  )
}

export { NotAvailableYetPage as component }
