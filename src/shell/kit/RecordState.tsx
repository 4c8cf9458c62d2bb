import type { ReactNode } from 'react'
import { Card } from './Card.tsx'
import { CardBody } from './CardBody.tsx'
import { CardHeader } from './CardHeader.tsx'
import { ListPanel, type ListPanelProps } from './lists/ListPanel.tsx'
import type { ListTexts } from './lists/listStateText.ts'
import { SkeletonBlock } from './SkeletonBlock.tsx'

interface RecordStateProps {
  /** From `useRecord`. */
  record: Pick<ListPanelProps<never>['list'], 'status' | 'errorMessage' | 'refetch'>
  /** From `recordTexts`, or sentences of the screen's own. */
  texts: ListTexts
  /** Placeholder while the record loads, where it is not shown as a card of facts. */
  skeleton?: ReactNode
}

/** Shown in place of a record while it loads, or when there is none. */
export function RecordState({ record, texts, skeleton }: RecordStateProps) {
  if (record.status === 'loading') return skeleton ?? <RecordSkeleton label={texts.loading} />
  const empty = record.errorMessage || texts.empty
  return (
    <Card>
      <ListPanel list={{ ...record, items: [] }} things="" texts={{ ...texts, empty }} />
    </Card>
  )
}

function RecordSkeleton({ label }: { label: string }) {
  return (
    <div role="status" className="tv-split">
      <Card>
        <CardHeader title={label} hint="…" />
        <CardBody className="tv-facts">
          {Array.from({ length: 10 }, (_, index) => (
            <SkeletonBlock key={index} />
          ))}
        </CardBody>
      </Card>
    </div>
  )
}
