import { Card } from './Card.tsx'
import { ListPanel, type ListPanelProps } from './ListPanel.tsx'
import type { ListTexts } from './listStateText.ts'

export interface RecordStateProps {
  record: Pick<ListPanelProps<never>['list'], 'status' | 'errorMessage'>
  texts: ListTexts
  onRetry?: () => void
}

/** In place of a record: that it is on its way, or why there is none. */
export function RecordState({ record, texts, onRetry }: RecordStateProps) {
  const empty = record.errorMessage || texts.empty
  return (
    <Card>
      <ListPanel list={{ ...record, items: [] }} things="" texts={{ ...texts, empty }} onRetry={onRetry}>
        {() => null}
      </ListPanel>
    </Card>
  )
}
