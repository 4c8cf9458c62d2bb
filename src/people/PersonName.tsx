import type { ReactNode } from 'react'
import { type RecordLink, RowLink } from '../shell/kit/lists/RowLink.tsx'
import { PersonAvatar, type PersonAvatarProps } from './PersonAvatar.tsx'

type PersonNameProps = Pick<PersonAvatarProps, 'personId' | 'name'> &
  Partial<PersonAvatarProps> & {
    /** Distinguishes people with the same name. */
    subtitle?: string
    /** Where the person belongs, such as the class. Shown only on cards, because tables have a column for it. */
    place?: ReactNode
    /** The person's page, so that it can be opened in a new tab. */
    link?: RecordLink
  }

/** One person in a list. Omit `photoAssetPath` for people who never have a photo. */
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
