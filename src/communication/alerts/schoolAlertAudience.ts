export type SchoolAlertAudience = 'parents_and_students' | 'parents' | 'students'

export const AUDIENCE_OPTIONS: { value: SchoolAlertAudience; label: string }[] = [
  { value: 'parents_and_students', label: 'Parents & students' },
  { value: 'parents', label: 'Parents only' },
  { value: 'students', label: 'Students only' },
]

const AUDIENCE_LABELS = { parents_and_students: 'Parents & students', parents: 'Parents', students: 'Students' }

export const schoolAlertAudienceLabel = (audience: SchoolAlertAudience) => AUDIENCE_LABELS[audience]

const AROUND_ONE_STUDENT = {
  parents_and_students: 'one student + linked parents',
  parents: 'linked parents of one student',
  students: 'one student',
}

/** Who gets the alert, shown before it is sent. For an alert about one student, this depends on the audience. */
export const schoolAlertReach = (audience: SchoolAlertAudience, isForOneStudent: boolean) =>
  isForOneStudent ? AROUND_ONE_STUDENT[audience] : 'whole institute'
