import { Fragment } from 'react'
import { Card } from '../shell/kit/Card.tsx'
import { CardsSkeleton } from '../shell/kit/lists/CardsSkeleton.tsx'
import { ListPanel, type ListPanelProps } from '../shell/kit/lists/ListPanel.tsx'
import './transport.css'

interface CardsPanelProps<Row> extends Omit<ListPanelProps<Row>, 'skeleton'> {
  texts: { loading: string } & ListPanelProps<Row>['texts']
  /** Estimated height of one card, for the loading placeholder. */
  cardHeight: string
}

/** A list whose rows are cards. Messages such as an error are shown in a card too. */
export function CardsPanel<Row>({ cardHeight, ...panel }: CardsPanelProps<Row>) {
  const { status } = panel.list
  const Frame = status === 'ready' || status === 'loading' ? Fragment : Card
  return (
    <Frame>
      <ListPanel
        {...panel}
        skeleton={
          <CardsSkeleton label={panel.texts.loading} className="tv-transport-cards" height={cardHeight} count={6} />
        }
      />
    </Frame>
  )
}
