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
  /** Stands for what is on its way, where that is no card of facts. */
  skeleton?: ReactNode
}

/** In place of a record: that it is on its way, or why there is none. */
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
