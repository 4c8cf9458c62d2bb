import { Users } from 'lucide-react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useClassOptions } from '../../data/classes/useClassOptions.ts'
import type { PhotoKind } from '../../data/people/photos.ts'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { EmptyState } from '../../shell/kit/EmptyState.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { SegmentedControl } from '../../shell/kit/fields/SegmentedControl.tsx'
import { AddressSearchInput } from '../../shell/search/AddressSearchInput.tsx'
import type { AddressFilters } from '../../shell/search/useAddressFilters.ts'
import { ClassSectionFields } from '../ClassSectionFields.tsx'
import { PhotoPeople } from './PhotoPeople.tsx'
import type { PhotoPageFilters } from './photoFilters.ts'
import { PHOTO_GROUPS } from './photoWording.ts'
import { usePhotoUpload } from './usePhotoUpload.ts'

interface PhotosPanelProps extends Pick<AddressFilters<PhotoPageFilters>, 'filters' | 'setFilters'> {
  instituteId: Uuid
}

const KINDS = ['teacher', 'student', 'driver'] as const satisfies PhotoKind[]
const TABS = KINDS.map((value) => ({ value, label: PHOTO_GROUPS[value].label }))

export function PhotosPanel({ instituteId, filters, setFilters }: PhotosPanelProps) {
  const photos = usePhotoUpload(instituteId)
  const kind = KINDS.find((known) => known === filters.people) ?? 'teacher'
  const { classOptions } = useClassOptions(instituteId, kind === 'student')
  const level = classOptions.find(({ value }) => value === filters.class)
  const section = level?.sections.find(({ value }) => value === filters.section)
  const place = kind === 'student' ? section : { classId: '', sectionId: '' }
  const search = `Search ${PHOTO_GROUPS[kind].things}`

  return (
    <>
      <Card>
        <CardBody className="tv-photos__filters">
          <SegmentedControl
            label="People"
            value={kind}
            options={TABS}
            onChange={(people) => {
              setFilters({ people })
              photos.clearStatus()
            }}
          />
          {kind === 'student' && (
            <ClassSectionFields
              classes={classOptions}
              classId={level?.value ?? ''}
              sectionId={section?.value ?? ''}
              onChange={(chosen) => setFilters({ class: chosen.classId, section: chosen.sectionId })}
            />
          )}
          <Field label="Search" className="tv-photos__search">
            <AddressSearchInput
              placeholder={`${search}…`}
              aria-label={search}
              value={filters.q}
              onSearch={(q) => setFilters({ q })}
            />
          </Field>
        </CardBody>
      </Card>
      <p role="status" className="tv-photos__status">
        {photos.status}
      </p>
      <Card>
        {place ? (
          <PhotoPeople
            // Remount for another group, so that all rows start collapsed.
            key={`${kind} ${place.sectionId}`}
            instituteId={instituteId}
            kind={kind}
            group={{ q: filters.q, ...place }}
            photos={photos}
          />
        ) : (
          <EmptyState icon={<Users />} title="Select class and section to load students." />
        )}
      </Card>
    </>
  )
}
