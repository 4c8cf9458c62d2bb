import type { Uuid } from '../../core/api/wireTypes.ts'
import type { ClassSectionOption } from '../../data/classes/classOptions.ts'
import { TextInput, type TextInputProps } from '../../shell/kit/fields/TextInput.tsx'
import { useNextRollNumber } from './useNextRollNumber.ts'

interface RollNumberInputProps extends TextInputProps {
  instituteId: Uuid
  /** The chosen year and section. */
  place: Pick<ClassSectionOption, 'academicYearId' | 'sectionId'> | undefined
}

/** Suggests the next free number of the section. */
export function RollNumberInput({ instituteId, place, ...input }: RollNumberInputProps) {
  const next = useNextRollNumber(instituteId, place?.academicYearId ?? '', place?.sectionId ?? '')
  return <TextInput {...input} placeholder={next && `Next free: ${next}`} autoComplete="off" />
}
