import type { ReactNode } from 'react'
import { ListSkeleton } from './ListSkeleton.tsx'

export interface ChangingRowsProps {
  /** The rows still belong to the filters before. */
  isChanging: boolean
  /** Such as "Loading students…". */
  label: string
  children: ReactNode
}

/** A list whose filters may change. Its old rows answer to nothing, and give way to a skeleton when the new ones are slow. */
export function ChangingRows({ isChanging, label, children }: ChangingRowsProps) {
  return (
    <div className="tv-changing-rows">
      <div inert={isChanging}>{children}</div>
      {isChanging && (
        <div className="tv-changing-rows__skeleton">
          <ListSkeleton label={label} />
        </div>
      )}
    </div>
  )
}
