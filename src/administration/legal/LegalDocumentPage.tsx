import { ArrowLeft } from 'lucide-react'
import { useAuth } from '../../core/auth/AuthProvider.tsx'
import { ButtonLink } from '../../shell/kit/ButtonLink.tsx'
import './legal.css'

interface LegalSection {
  title: string
  paragraphs: string[]
}

export interface LegalDocument {
  title: string
  /** Formatted date. */
  lastUpdated: string
  intro: string
  sections: LegalSection[]
}

interface LegalDocumentPageProps {
  document: LegalDocument
  backTo: string
  backLabel?: string
}

export function LegalDocumentPage({ document, backTo, backLabel = 'Back' }: LegalDocumentPageProps) {
  const { isAuthenticated } = useAuth()
  return (
    <main className="tv-legal">
      <nav className="tv-legal__back">
        <ButtonLink to={isAuthenticated ? '/' : backTo} variant="ghost" size="lg" onClick={closeTabOfForm}>
          <ArrowLeft aria-hidden />
          {isAuthenticated ? 'Back to Home' : backLabel}
        </ButtonLink>
      </nav>
      <article className="tv-legal__text">
        <header className="tv-legal__header">
          {/* Non-breaking space, so that no line starts with the dash. */}
          <h1 className="tv-legal__title">{document.title.replace(' —', '\u00a0—')}</h1>
          <p className="tv-legal__date">Last updated: {document.lastUpdated}</p>
          <p className="tv-legal__intro">{document.intro}</p>
        </header>
        {document.sections.map(({ title, paragraphs }) => (
          <section key={title} className="tv-legal__section">
            <h2 className="tv-legal__heading">{title}</h2>
            {paragraphs.map((paragraph) => (
              <p key={paragraph}>{paragraph}</p>
            ))}
          </section>
        ))}
      </article>
    </main>
  )
}

/**
 * Closes this tab if another page opened it. Forms open legal documents in a new tab, so closing the tab returns to the
 * form with its input intact.
 */
function closeTabOfForm() {
  const form = window.opener as Window | null
  if (form && !form.closed) window.close()
}
