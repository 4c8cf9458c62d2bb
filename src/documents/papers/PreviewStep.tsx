import { Link } from '@tanstack/react-router'
import { ChevronLeft, ChevronRight } from 'lucide-react'
import { useState } from 'react'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Button } from '../../shell/kit/Button.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { IconButton } from '../../shell/kit/IconButton.tsx'
import { ConfirmDialog } from '../../shell/kit/panels/ConfirmDialog.tsx'
import { takeFocus } from '../../shell/kit/panels/takeFocus.ts'
import { StatusBadge, type StatusBadges } from '../../shell/kit/StatusBadge.tsx'
import { type Batch, type BatchItem, hasFailed, isPublished } from './batch.ts'
import { DownloadPaperButton } from './DownloadPaperButton.tsx'
import { PaperPreview } from './PaperPreview.tsx'
import type { useBatch } from './useBatch.ts'

const PUBLISH_BADGES: StatusBadges<BatchItem['status']> = {
  pending: { label: 'pending', tone: 'neutral' },
  publishing: { label: 'publishing', tone: 'warning' },
  published: { label: 'published', tone: 'success' },
  failed: { label: 'failed', tone: 'danger' },
}

interface PreviewStepProps {
  batch: Batch
  work: ReturnType<typeof useBatch>
  onDiscard: () => void
}

/** Lets the user review each draft before publishing. */
export function PreviewStep({ batch, work, onDiscard }: PreviewStepProps) {
  const [place, setPlace] = useState(0)
  const [isAsking, setIsAsking] = useState(false)
  const { items, template } = batch
  const { busy, publish, retry } = work
  const item = items[place]!
  const { student, document, status, errorMessage } = item
  const unpublished = items.filter((each) => !isPublished(each))
  const failures = items.filter(hasFailed).length
  const isDone = unpublished.length === 0

  return (
    <section aria-labelledby="paper-preview">
      <CardBody className="tv-stack">
        <header className="tv-row tv-row--between">
          <div>
            <h3 ref={takeFocus} id="paper-preview" tabIndex={-1} className="tv-strong">
              {isDone ? 'Published' : 'Preview before publishing'}
            </h3>
            <p className="tv-text-small tv-muted">
              {isDone
                ? 'Download a document to print it.'
                : 'Review each item. Nothing is published until you confirm.'}
            </p>
          </div>
          <div role="status" className="tv-row">
            {isDone && (
              <Link to="/documents" search={{ view: 'published', templateId: template.id }} className="tv-link">
                Open published documents
              </Link>
            )}
            <Badge>
              {items.length - unpublished.length}/{items.length} published
            </Badge>
            {failures > 0 && <Badge tone="danger">{failures} failed</Badge>}
          </div>
        </header>
        <div className="tv-paper-view">
          <nav aria-label="Items" className="tv-row tv-row--between">
            <IconButton label="Previous item" disabled={busy || place === 0} onClick={() => setPlace(place - 1)}>
              <ChevronLeft />
            </IconButton>
            <p aria-live="polite" className="tv-text-small tv-muted tv-number">
              Item {place + 1} of {items.length}
            </p>
            <IconButton
              label="Next item"
              disabled={busy || place === items.length - 1}
              onClick={() => setPlace(place + 1)}
            >
              <ChevronRight />
            </IconButton>
          </nav>
          <div className="tv-row tv-row--between">
            <div>
              <p className="tv-strong">{student.displayName}</p>
              <p className="tv-text-small tv-muted">
                {[student.classLabel, student.sectionLabel, template.name].filter(Boolean).join(' · ')}
              </p>
            </div>
            <div className="tv-row">
              <StatusBadge badges={PUBLISH_BADGES} status={status} />
              <Badge>{document?.certificateNumber ?? 'Number assigned on publish'}</Badge>
            </div>
          </div>
          {errorMessage && (
            <p role="alert" className="tv-danger-text">
              {errorMessage}
            </p>
          )}
          <PaperPreview item={item} templateName={template.name} />
        </div>
      </CardBody>
      <div className="tv-card-foot tv-card-foot__actions">
        <Button
          type="button"
          variant="ghost"
          disabled={busy}
          onClick={() => (isDone ? onDiscard() : setIsAsking(true))}
        >
          {isDone ? 'New documents' : 'Cancel'}
        </Button>
        <div className="tv-btn-group">
          {failures > 0 && (
            <Button type="button" variant="outline" disabled={busy} onClick={() => void retry(batch)}>
              Retry failed ({failures})
            </Button>
          )}
          {document && isPublished(item) ? (
            <DownloadPaperButton documentId={document.id} />
          ) : (
            <Button
              type="button"
              variant="outline"
              loading={status === 'publishing'}
              disabled={busy && status !== 'publishing'}
              onClick={() => void publish([item])}
            >
              Publish this
            </Button>
          )}
          {!isDone && (
            <Button type="button" variant="primary" loading={busy} onClick={() => void publish(unpublished)}>
              Publish all remaining
            </Button>
          )}
        </div>
      </div>
      {isAsking && (
        <ConfirmDialog
          danger
          title="Discard the current generation batch?"
          confirmLabel="Discard"
          cancelLabel="Keep them"
          busy={busy}
          onConfirm={onDiscard}
          onClose={() => setIsAsking(false)}
        >
          Unpublished drafts will be removed.
        </ConfirmDialog>
      )}
    </section>
  )
}
