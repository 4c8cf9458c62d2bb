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
  const isMessage = status !== 'ready' && status !== 'loading'
  // The same element in each state, so that the panel stays and can tell screen readers that a search has found nothing.
  return (
    <div className={isMessage ? 'tv-card' : undefined}>
      <ListPanel
        {...panel}
        skeleton={
          <CardsSkeleton label={panel.texts.loading} className="tv-transport-cards" height={cardHeight} count={6} />
        }
      />
    </div>
  )
}
