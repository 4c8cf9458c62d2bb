import { wordLabel } from '../../core/format/words.ts'

const KIND_LABELS = new Map(
  Object.entries({
    progress_reports: 'Progress Reports',
    semester_reports: 'Semester Reports',
    annual_reports: 'Annual Reports',
    mark_sheets: 'Mark Sheets',
    study_certificate: 'Study Certificate',
    bonafide_certificate: 'Bonafide Certificate',
    conduct_certificate: 'Conduct Certificate',
    transfer_certificate: 'Transfer Certificate',
    migration_certificate: 'Migration Certificate',
    academic_excellence: 'Academic Excellence',
    attendance_excellence: 'Attendance Excellence',
    top_performer: 'Top Performer',
    sports_participation: 'Participation',
    sports_winner: 'Winner',
    sports_runner_up: 'Runner Up',
    sports_achievement: 'Achievement',
    dance: 'Dance',
    music: 'Music',
    drama: 'Drama',
    art: 'Art',
    quiz: 'Quiz',
    debate: 'Debate',
    science_fair: 'Science Fair',
    club_activities: 'Club Activities',
    student_id: 'Student ID',
    teacher_id: 'Teacher ID',
    visitor_pass: 'Visitor Pass',
    staff_id: 'Staff ID',
  }),
)

/** Label of a template's category. Institutes may have categories of their own. */
export const certificateCategoryLabel = (id: string) => KIND_LABELS.get(id) ?? wordLabel(id)
