import { Camera, ChevronDown, ImageUp } from 'lucide-react'
import { useId } from 'react'
import { PersonAvatar } from '../../data/PersonAvatar.tsx'
import type { PersonPhotoDto, PhotoKind } from '../../data/photos.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { photoCaption, photoInitials } from './photoPeople.ts'
import type { PhotoSource } from './photoSources.ts'

interface PhotoRowProps {
  kind: PhotoKind
  person: PersonPhotoDto
  isOpen: boolean
  /** Another photo is on its way. */
  isBusy: boolean
  onToggle: () => void
  onPick: (source: PhotoSource) => void
}

/** A person with the photo. Opened, it offers the ways to a new one. */
export function PhotoRow({ kind, person, isOpen, isBusy, onToggle, onPick }: PhotoRowProps) {
  const sourcesId = useId()
  return (
    <li className="tv-photo-row">
      <div className="tv-photo-row__head">
        <PersonAvatar
          kind={kind}
          personId={person.id}
          name={person.displayName}
          initials={photoInitials(person.displayName)}
          photoAssetPath={person.photoAssetPath}
          className="tv-photo-row__avatar"
        />
        <button
          type="button"
          aria-expanded={isOpen}
          aria-controls={isOpen ? sourcesId : undefined}
          className="tv-photo-row__toggle"
          onClick={onToggle}
        >
          <span className="tv-grow">
            <span className="tv-photo-row__name">{person.displayName}</span>
            <span className="tv-photo-row__caption">{photoCaption(person)}</span>
          </span>
          <span className="tv-photo-row__action">{isOpen ? 'Hide' : 'Photo'}</span>
          <ChevronDown aria-hidden="true" />
        </button>
      </div>
      {isOpen && (
        <div id={sourcesId} className="tv-photo-row__sources">
          <Button type="button" disabled={isBusy} onClick={() => onPick('gallery')}>
            <ImageUp aria-hidden="true" /> Upload photo
          </Button>
          <Button type="button" disabled={isBusy} onClick={() => onPick('camera')}>
            <Camera aria-hidden="true" /> Take photo
          </Button>
        </div>
      )}
    </li>
  )
}
