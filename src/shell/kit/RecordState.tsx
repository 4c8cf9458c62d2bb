import { Card } from './Card.tsx'
import { ListPanel, type ListPanelProps } from './ListPanel.tsx'
import type { ListTexts } from './listStateText.ts'

export interface RecordStateProps {
  /** From `useRecord`. */
  record: Pick<ListPanelProps<never>['list'], 'status' | 'errorMessage' | 'refetch'>
  /** From `recordTexts`, or sentences of the screen's own. */
  texts: ListTexts
}

/** In place of a record: that it is on its way, or why there is none. */
export function RecordState({ record, texts }: RecordStateProps) {
  const empty = record.errorMessage || texts.empty
  return (
    <Card>
      <ListPanel list={{ ...record, items: [] }} things="" texts={{ ...texts, empty }}>
        {() => null}
      </ListPanel>
    </Card>
  )
}
