import { useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useAdminQuery } from '../../core/query/useAdminQuery.ts'
import { type PhotoGroup, type PhotoKind, photoPeopleQuery } from '../../data/people/photos.ts'
import { CardsSkeleton } from '../../shell/kit/lists/CardsSkeleton.tsx'
import { ListPanel } from '../../shell/kit/lists/ListPanel.tsx'
import { useListRows } from '../../shell/kit/lists/listRows.ts'
import { PhotoRow } from './PhotoRow.tsx'
import { PHOTO_GROUPS } from './photoWording.ts'
import type { usePhotoUpload } from './usePhotoUpload.ts'

/** Rows visible at once on a desktop screen. */
const FIRST_SCREEN = 30

interface PhotoPeopleProps {
  instituteId: Uuid
  kind: PhotoKind
  group: PhotoGroup
  photos: ReturnType<typeof usePhotoUpload>
}

export function PhotoPeople({ instituteId, kind, group, photos }: PhotoPeopleProps) {
  const [openId, setOpenId] = useState<Uuid | null>(null)
  const { things, empty } = PHOTO_GROUPS[kind]
  const query = useAdminQuery(photoPeopleQuery(instituteId, kind, group))
  const people = useListRows({ ...query, data: query.data && { status: 'ready', items: query.data } })

  return (
    <ListPanel
      list={people}
      things={things}
      texts={{ empty }}
      skeleton={
        <CardsSkeleton label={`Loading ${things}…`} className="tv-photo-list" height="4.375rem" count={FIRST_SCREEN} />
      }
    >
      {(rows) => (
        <ul className="tv-photo-list">
          {rows.map((person, index) => (
            <PhotoRow
              key={person.id}
              isFar={index >= FIRST_SCREEN}
              kind={kind}
              person={person}
              isOpen={person.id === openId}
              pending={photos.pending}
              onToggle={() => {
                setOpenId(person.id === openId ? null : person.id)
                photos.clearStatus()
              }}
              onPick={(source) => void photos.upload(source, kind, person)}
            />
          ))}
        </ul>
      )}
    </ListPanel>
  )
}
