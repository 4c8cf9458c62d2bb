import { PageSkeleton } from '../shell/kit/PageSkeleton.tsx'

/** The shape in which the tab's own code was waited for already, so that nothing jumps twice. */
export function FeesOnTheWay({ text }: { text: string }) {
  return (
    <div role="status">
      <span className="tv-visually-hidden">{text}</span>
      <PageSkeleton />
    </div>
  )
}
