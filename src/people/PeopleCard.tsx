import type { ReactNode } from 'react'
import type { PhotoKind } from '../data/photos.ts'
import { openable } from '../shell/kit/openable.ts'
import { PersonAvatar } from './PersonAvatar.tsx'

export interface PeopleCardProps {
  name: string
  subtitle?: string
  personId: string
  photoAssetPath?: string | null
  photoKind?: PhotoKind
  status?: ReactNode
  /** The person's own actions, a `RowMenu` as a rule. */
  menu?: ReactNode
  /** A line below. */
  meta?: ReactNode
  onOpen: () => void
}

/** One person in a list on a phone. */
export function PeopleCard(props: PeopleCardProps) {
  const { name, subtitle, personId, photoAssetPath = null, photoKind = 'student', status, menu, meta, onOpen } = props
  return (
    <div {...openable(onOpen)} role="link" className="tv-people-card">
      <PersonAvatar
        kind={photoKind}
        personId={personId}
        name={name}
        photoAssetPath={photoAssetPath}
        className="tv-people-card__avatar"
      />
      <div className="tv-people-card__body">
        <div className="tv-people-card__head">
          <div className="tv-people-card__names">
            <div className="tv-people-card__name">{name}</div>
            <div className="tv-people-card__subtitle">{subtitle?.trim()}</div>
          </div>
          {status}
          {menu}
        </div>
        {meta && <div className="tv-people-card__meta">{meta}</div>}
      </div>
    </div>
  )
}
