import { useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { resultOfQuery } from '../../core/query/result.ts'
import { ChangingRows } from '../../shell/kit/ChangingRows.tsx'
import { ListPanel } from '../../shell/kit/ListPanel.tsx'
import { useWriteGuard } from '../../shell/writeGuard.tsx'
import { PhotoRow } from './PhotoRow.tsx'
import { PHOTO_GROUPS } from './photoWording.ts'
import { type PhotoGroup, usePhotoPeople } from './usePhotoPeople.ts'
import type { usePhotoUpload } from './usePhotoUpload.ts'

interface PhotoPeopleProps {
  instituteId: Uuid
  group: PhotoGroup
  photos: ReturnType<typeof usePhotoUpload>
}

export function PhotoPeople({ instituteId, group, photos }: PhotoPeopleProps) {
  const { guardWriteAction } = useWriteGuard()
  const [openId, setOpenId] = useState<Uuid | null>(null)
  const { things, empty } = PHOTO_GROUPS[group.kind]
  const query = usePhotoPeople(instituteId, group)
  const result = resultOfQuery(query)
  const list = Array.isArray(result)
    ? { status: result.length > 0 ? ('ready' as const) : ('empty' as const), items: result, errorMessage: null }
    : { ...result, items: [] }

  return (
    <ChangingRows isChanging={query.isPlaceholderData} label={`Loading ${things}…`}>
      <ListPanel list={list} things={things} texts={{ empty }} onRetry={() => void query.refetch()}>
        {(people) => (
          <ul className="tv-photo-list">
            {people.map((person) => (
              <PhotoRow
                key={person.id}
                kind={group.kind}
                person={person}
                isOpen={person.id === openId}
                pending={photos.pending}
                onToggle={() => {
                  setOpenId(person.id === openId ? null : person.id)
                  photos.clearStatus()
                }}
                onPick={(source) => guardWriteAction(() => photos.upload(source, group.kind, person))}
              />
            ))}
          </ul>
        )}
      </ListPanel>
    </ChangingRows>
  )
}
