import { PersonAvatar, type PersonAvatarProps } from './PersonAvatar.tsx'

type PersonNameProps = Pick<PersonAvatarProps, 'personId' | 'name'> &
  Partial<PersonAvatarProps> & {
    /** Tells two people of one name apart. */
    subtitle?: string
  }

/** One person in a table. */
export function PersonName({ subtitle, kind = 'student', photoAssetPath = null, ...person }: PersonNameProps) {
  return (
    <div className="tv-person-name">
      <PersonAvatar {...person} kind={kind} photoAssetPath={photoAssetPath} />
      <div className="tv-grow">
        <div className="tv-truncate tv-person-name__name">{person.name}</div>
        {subtitle && <div className="tv-truncate tv-muted tv-text-tiny tv-number">{subtitle}</div>}
      </div>
    </div>
  )
}
