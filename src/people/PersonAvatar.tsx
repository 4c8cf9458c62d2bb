import { useQueryClient } from '@tanstack/react-query'
import { useCallback, useState } from 'react'
import { initialsOf } from '../core/format/names.ts'
import { hasPhotoLink, type PhotoKind, usePersonPhotoUrl } from '../data/people/photos.ts'
import { PhotoViewTrigger } from '../shell/directory/PhotoViewTrigger.tsx'

export interface PersonAvatarProps {
  kind: PhotoKind
  personId: string
  name: string
  /** Null when no photo is stored; then no photo is requested. */
  photoAssetPath: string | null
  className?: string
  /** Replaces the initials made from `name`. */
  initials?: string
}

/** The photo of a person, which opens in full size, or the initials. */
export function PersonAvatar(props: PersonAvatarProps) {
  const { photoAssetPath, className = '' } = props
  return (
    <span aria-hidden={!photoAssetPath} className={`tv-person-avatar ${className}`}>
      {photoAssetPath ? <Photo {...props} /> : initialsText(props)}
    </span>
  )
}

const initialsText = ({ name, initials = initialsOf(name, 2) }: PersonAvatarProps) => initials.toUpperCase()

const Initials = (props: PersonAvatarProps) => <span aria-hidden="true">{initialsText(props)}</span>

function Photo(props: PersonAvatarProps) {
  const client = useQueryClient()
  const [isNear, setIsNear] = useState(() => hasPhotoLink(client, props.kind, props.personId))
  const watch = useCallback((element: HTMLElement | null) => whenNear(element, () => setIsNear(true)), [])

  if (isNear) return <NearPhoto {...props} />
  return (
    <span ref={watch}>
      <Initials {...props} />
    </span>
  )
}

function NearPhoto(props: PersonAvatarProps) {
  const { kind, personId, name, photoAssetPath } = props
  const { data: photo } = usePersonPhotoUrl(kind, personId, photoAssetPath)
  if (!photo) return <Initials {...props} />
  return (
    <>
      <Initials {...props} />
      <PhotoViewTrigger src={photo} alt={name} title={name}>
        <img src={photo} alt="" loading="lazy" decoding="async" />
      </PhotoViewTrigger>
    </>
  )
}

/** A photo loads only after its row has been near the screen this long, so that fast scrolling loads none. */
const PASSING_MS = 200

function whenNear(element: HTMLElement | null, call: () => void) {
  if (!element) return
  let timer: ReturnType<typeof setTimeout> | undefined
  const observer = new IntersectionObserver(
    (entries) => {
      clearTimeout(timer)
      if (!entries.at(-1)?.isIntersecting) return
      timer = setTimeout(() => {
        observer.disconnect()
        call()
      }, PASSING_MS)
    },
    { rootMargin: '120px 0px' },
  )
  observer.observe(element)
  return () => {
    clearTimeout(timer)
    observer.disconnect()
  }
}
