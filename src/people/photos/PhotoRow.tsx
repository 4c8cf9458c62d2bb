import { Camera, ChevronDown, ImageUp } from 'lucide-react'
import { type ReactNode, useId } from 'react'
import type { PersonPhotoDto, PhotoKind } from '../../data/people/photos.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { usePainted } from '../../shell/kit/usePainted.ts'
import { PersonAvatar } from '../PersonAvatar.tsx'
import type { PhotoSource } from './photoSources.ts'
import { photoCaption, photoInitials } from './photoWording.ts'
import type { PendingPhoto } from './usePhotoUpload.ts'

const SOURCES: { source: PhotoSource; label: string; icon: ReactNode }[] = [
  { source: 'gallery', label: 'Upload photo', icon: <ImageUp aria-hidden="true" /> },
  { source: 'camera', label: 'Take photo', icon: <Camera aria-hidden="true" /> },
]

interface PhotoRowProps {
  /** Whether the row is below the first screen. It is then rendered after the first paint. */
  isFar: boolean
  kind: PhotoKind
  person: PersonPhotoDto
  isOpen: boolean
  /** The photo being uploaded, of this or another person. Only one uploads at a time. */
  pending: PendingPhoto | null
  onToggle: () => void
  onPick: (source: PhotoSource) => void
}

export function PhotoRow({ isFar, ...row }: PhotoRowProps) {
  const isDrawn = usePainted(!isFar)
  return isDrawn ? <DrawnRow {...row} /> : <li className="tv-photo-row" />
}

/** A person with the photo. The expanded row offers to upload or take a new one. */
function DrawnRow({ kind, person, isOpen, pending, onToggle, onPick }: Omit<PhotoRowProps, 'isFar'>) {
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
          className="tv-photo-row__toggle tv-covers"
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
          {SOURCES.map(({ source, label, icon }) => (
            <Button
              key={source}
              type="button"
              disabled={pending !== null}
              loading={pending?.personId === person.id && pending.source === source}
              onClick={() => onPick(source)}
            >
              {icon} {label}
            </Button>
          ))}
        </div>
      )}
    </li>
  )
}
