import { SkeletonBlock } from '../SkeletonBlock.tsx'

interface CardsSkeletonProps {
  /** Text in the first card, such as "Loading classes…". */
  label: string
  /** The grid that will hold the cards. */
  className: string
  /** Height of one card, in rem, so that it grows with the text. */
  height: string
  count?: number
}

/** Placeholder for a grid of cards that are loading. */
export function CardsSkeleton({ label, className, height, count = 12 }: CardsSkeletonProps) {
  return (
    <div role="status" className={className}>
      {Array.from({ length: count }, (_, index) => (
        <SkeletonBlock key={index} className="tv-card-skeleton" style={{ blockSize: height }}>
          {index === 0 && label}
        </SkeletonBlock>
      ))}
    </div>
  )
}
