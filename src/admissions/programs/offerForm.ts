import { textOrNull } from '../../core/format/textOrNull.ts'
import { usualAcademicYear } from '../../data/admissions/admissions.ts'

/** The fields shared by programs and openings. */
export const blankOffer = (seatsAvailable: number) => ({
  name: '',
  academicYearLabel: usualAcademicYear(),
  seatsAvailable: seatsAvailable as number | null,
  applicationDeadline: '',
})

export type OfferForm = ReturnType<typeof blankOffer>

export const newOffer = ({ name, academicYearLabel, seatsAvailable, applicationDeadline }: OfferForm) => ({
  name: name.trim(),
  academicYearLabel: textOrNull(academicYearLabel),
  seatsAvailable: seatsAvailable ?? 0,
  applicationDeadline: applicationDeadline || undefined,
})
