import type { ReactNode } from 'react'
import { type RecordLink, RowLink } from '../shell/kit/lists/RowLink.tsx'
import { PersonAvatar, type PersonAvatarProps } from './PersonAvatar.tsx'

type PersonNameProps = Pick<PersonAvatarProps, 'personId' | 'name'> &
  Partial<PersonAvatarProps> & {
    /** Tells two people of one name apart. */
    subtitle?: string
    /** Such as the class: stands beside the number on a card, which has no column for it. */
    place?: ReactNode
    /** To the person's page, for those who open it in a tab of its own. */
    link?: RecordLink
  }

/** One person in a list. Whoever never has a photo comes without `photoAssetPath`. */
export function PersonName({ subtitle, place, link, kind = 'student', photoAssetPath, ...person }: PersonNameProps) {
  return (
    <div className={`tv-person-name ${photoAssetPath === undefined ? 'tv-person-name--faceless' : ''}`}>
      <PersonAvatar {...person} kind={kind} photoAssetPath={photoAssetPath ?? null} />
      <div className="tv-person-name__text">
        <div className="tv-truncate tv-person-name__name">
          {link ? <RowLink to={link}>{person.name}</RowLink> : person.name}
        </div>
        {subtitle && (
          <div className="tv-truncate tv-muted tv-text-small tv-number tv-person-name__number">{subtitle}</div>
        )}
        {place && <div className="tv-muted tv-text-small tv-person-name__place">{place}</div>}
      </div>
    </div>
  )
}
