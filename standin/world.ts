/*
 * Holds the state that the endpoints read and change, as one object with a table per kind of
 * record. Endpoints reach it through `call.world` and follow ids from one table to another. `copy`
 * makes a second world with its own tables, and the two types at the end work out from the
 * properties of `World` which tables belong to an institute. A new table therefore needs only a
 * new property here to be part of all three.
 */
import type { InstituteRegistration } from '../src/core/auth/registration.ts'
import type { InstituteDto, InstituteSettingsDto } from '../src/core/institute/records.ts'
import type { AcademicYearDto } from '../src/data/academics/academicYears.ts'
import type { SubjectDto } from '../src/data/academics/subjects.ts'
import type { TimetableAssignmentDto } from '../src/data/academics/teacherAssignments.ts'
import type { TimetableSlotDto } from '../src/data/academics/timetable.ts'
import type { AccessRoleRecord } from '../src/data/administration/accessRoles.ts'
import type { StoredAssetDto } from '../src/data/administration/storedFiles.ts'
import type { AdmissionOpeningDto, AdmissionProgramDto } from '../src/data/admissions/admissionPrograms.ts'
import type { CareerApplicationDto, CareerJobDto } from '../src/data/admissions/careers.ts'
import type { ExamDto } from '../src/data/assessment/exams.ts'
import type { AttendanceRegisterDto } from '../src/data/attendance/attendance.ts'
import type { AttendanceConfigDto } from '../src/data/attendance/attendanceConfig.ts'
import type { StaffAttendanceMarkDto } from '../src/data/attendance/staffAttendance.ts'
import type { ClassDto, SectionDto } from '../src/data/classes/classes.ts'
import type { ComplaintDto } from '../src/data/complaints.ts'
import type { DiaryEntryDto } from '../src/data/diary.ts'
import type { CertificateRecommendationDto, LedgerCertificateDto } from '../src/data/documents/certificates.ts'
import type { DocumentTemplateDto } from '../src/data/documents/documentTemplates.ts'
import type { EventDto } from '../src/data/events.ts'
import type { FeePlanDto } from '../src/data/fees/fees.ts'
import type { HomeworkDto } from '../src/data/homework.ts'
import type { LeaveRequestDto } from '../src/data/leave.ts'
import type { AlertRuleDto } from '../src/data/notifications/alertRules.ts'
import type { AnnouncementDto } from '../src/data/notifications/announcements.ts'
import type { MessageThread } from '../src/data/notifications/messages.ts'
import type { StudentDto } from '../src/data/people/students.ts'
import type { TeacherDto } from '../src/data/people/teachers.ts'
import type { TransportEmergency } from '../src/data/transport/transportEmergencies.ts'
import type { TransportDailyException } from '../src/data/transport/transportExceptions.ts'
import type { TransportVehicleDto } from '../src/data/transport/transportVehicles.ts'
import type { Enrollment, RetentionReview, Transfer } from './academics/rows.ts'
import type { RecycleEntry } from './administration/recycleBin.ts'
import type { AdmissionApplication, AdmissionDocument } from './admissions/applications.ts'
import type { MarksSheet } from './assessment/marks.ts'
import type { AlertFire } from './communication/alertRules.ts'
import type { Message } from './communication/messages.ts'
import type { Delivery, Notification } from './communication/notify.ts'
import type { SchoolAlert } from './communication/schoolAlerts.ts'
import type { ReportRun } from './dashboards/reports.ts'
import type { GeneratedDocument } from './documents/generated.ts'
import type { FeeComponent, FeeConcession, FeePayment } from './fees/rows.ts'
import { OneTimeCodes } from './identity/oneTimeCodes.ts'
import type { Account, Membership, PushDevice, StaffLogin, StaffMember } from './identity/rows.ts'
import type { StoredFile } from './kit/files.ts'
import { Table } from './kit/table.ts'
import type { Parent, ParentLink } from './people/rows.ts'
import type { Driver, Mark, Rider, Route, SavedTransportSettings, Stop, Trip } from './transport/rows.ts'

/**
 * The added `instituteId` makes `RecordsName` count these marks among the records of an institute.
 */
type StaffMark = StaffAttendanceMarkDto & { instituteId: string }
export type Homework = HomeworkDto & { createdAt: string }

/** All records of all institutes, with one table for each kind. */
export class World {
  /**
   * This is not a `Table`, so `copy` leaves it out, and a copied world starts with a new, separate
   * object.
   */
  readonly oneTimeCodes = new OneTimeCodes()

  /**
   * The text given to each table names one record as the subject of a sentence. `routes.ts` passes
   * the same words, "This route", to `notFound`.
   */
  readonly accounts = new Table<Account>('This account')
  /**
   * A trip needs its institute to be here: `tripAnswer` reads the institute's name without a
   * fallback, while a missing vehicle, driver or route gives a null name.
   */
  readonly institutes = new Table<InstituteDto>('This institute')
  /** `id` is the id of the institute. */
  readonly settings = new Table<InstituteSettingsDto & { id: string }>('This institute')
  readonly memberships = new Table<Membership>('This membership')
  readonly staffLogins = new Table<StaffLogin>('This staff login')
  readonly accessRoles = new Table<AccessRoleRecord>('This access role')
  readonly staff = new Table<StaffMember>('This staff member')
  readonly registrations = new Table<InstituteRegistration>('This registration')
  readonly pushDevices = new Table<PushDevice>('This device')

  readonly notifications = new Table<Notification>('This notification')
  /**
   * These texts are not unique. Deliveries share theirs with notifications, and files with assets,
   * so do not use the text to identify a table.
   */
  readonly deliveries = new Table<Delivery>('This notification')
  readonly schoolAlerts = new Table<SchoolAlert>('This alert')
  readonly alertRules = new Table<AlertRuleDto>('This rule')
  readonly alertFires = new Table<AlertFire>('This alert')
  readonly announcements = new Table<AnnouncementDto>('This announcement')
  readonly messageThreads = new Table<MessageThread>('This conversation')
  readonly threadMessages = new Table<Message>('This message')

  /**
   * A vehicle names its assigned driver, and a route takes over that driver when it gets the
   * vehicle. The route then has its own `driverId`, so the two can differ later.
   */
  readonly transportVehicles = new Table<TransportVehicleDto>('This vehicle')
  /**
   * Stores the hashed PIN of the driver app, or null, where the client's record has only
   * `hasAppPin`.
   */
  readonly transportDrivers = new Table<Driver>('This driver')
  /**
   * Routes, stops and enrollments carry a `submission` with the time and the reason for a
   * rejection. Pass them through `answer` before sending them to a client.
   */
  readonly transportRoutes = new Table<Route>('This route')
  /**
   * Enrollments refer to stops by `pickupStopId` and `dropStopId`. Code that deletes a stop must
   * also clear these, as the endpoint in `routes.ts` does.
   */
  readonly transportStops = new Table<Stop>('This stop')
  /**
   * `status` and `approvalStatus` are separate fields. Approval sets `status` to active and
   * rejection sets it to ended, and the participants of a trip are chosen by `status`.
   */
  readonly transportEnrollments = new Table<Rider>('This transport enrollment')
  /**
   * The record id is the institute id, so there is at most one record for each institute. A
   * missing record means that the defaults apply.
   */
  readonly transportSettings = new Table<SavedTransportSettings>('This institute')
  readonly transportTrips = new Table<Trip>('This trip')
  readonly boardingMarks = new Table<Mark>('This mark')
  /**
   * An exception counts for a trip when the institute, the student and the date match. It does not
   * name the trip itself.
   */
  readonly dailyExceptions = new Table<TransportDailyException>('This exception')
  readonly transportEmergencies = new Table<TransportEmergency>('This emergency')

  readonly files = new Table<StoredFile>('This file')
  readonly assets = new Table<StoredAssetDto>('This file')
  readonly recycleItems = new Table<RecycleEntry>('This entry')

  readonly documentTemplates = new Table<DocumentTemplateDto>('This template')
  readonly generatedDocuments = new Table<GeneratedDocument>('This document')
  readonly ledgerCertificates = new Table<LedgerCertificateDto>('This certificate')
  readonly certificateRecommendations = new Table<CertificateRecommendationDto>('This recommendation')

  readonly admissionPrograms = new Table<AdmissionProgramDto>('This programme')
  readonly admissionOpenings = new Table<AdmissionOpeningDto>('This opening')
  readonly admissionApplications = new Table<AdmissionApplication>('This application')
  readonly admissionDocuments = new Table<AdmissionDocument>('This document')
  readonly careerJobs = new Table<CareerJobDto>('This job')
  readonly careerApplications = new Table<CareerApplicationDto>('This application')

  readonly academicYears = new Table<AcademicYearDto>('This academic year')
  readonly classes = new Table<ClassDto>('This class')
  readonly sections = new Table<SectionDto>('This section')
  readonly subjects = new Table<SubjectDto>('This subject')
  readonly timetableAssignments = new Table<TimetableAssignmentDto>('This teaching assignment')
  readonly timetableSlots = new Table<TimetableSlotDto>('This period')
  readonly enrollments = new Table<Enrollment>('This enrollment')
  readonly retentionReviews = new Table<RetentionReview>('This review')
  readonly transfers = new Table<Transfer>('This transfer')

  readonly attendanceConfigs = new Table<AttendanceConfigDto>('This version')
  readonly attendanceRegisters = new Table<AttendanceRegisterDto>('This register')
  readonly staffMarks = new Table<StaffMark>('This mark')
  readonly leaveRequests = new Table<LeaveRequestDto>('This leave request')
  readonly complaints = new Table<ComplaintDto>('This complaint')
  readonly homework = new Table<Homework>('This homework')
  readonly diaryEntries = new Table<DiaryEntryDto>('This diary entry')
  readonly events = new Table<EventDto>('This event')
  readonly exams = new Table<ExamDto>('This exam')
  readonly marksEntries = new Table<MarksSheet>('This marks sheet')
  readonly feePlans = new Table<FeePlanDto>('This fee plan')
  readonly feeComponents = new Table<FeeComponent>('This fee')
  readonly feeConcessions = new Table<FeeConcession>('This concession')
  readonly feePayments = new Table<FeePayment>('This payment')

  readonly reportRuns = new Table<ReportRun>('This report')

  /**
   * Transport records can outlive a student. The participants of a trip then show "Former
   * student", and boarding marks show a null name.
   */
  readonly students = new Table<StudentDto>('This student')
  readonly teachers = new Table<TeacherDto>('This teacher')
  readonly parents = new Table<Parent>('This parent')
  readonly parentLinks = new Table<ParentLink>('This link')

  /**
   * Returns a new world with a copy of each table. How far the records themselves are copied is up
   * to `Table.copy`.
   */
  copy(): World {
    // The tables are class fields, so `Object.entries` finds them on the instance, and a new table
    // is included without a change here. The cast uses `Table<never>` because the tables hold
    // different record types.
    const tables = Object.entries(this).filter(([, value]) => value instanceof Table) as [string, Table<never>][]
    // `new World()` first creates empty tables, which `Object.assign` replaces with the copies
    // under the same names. `readonly` is checked only by TypeScript and does not prevent this.
    return Object.assign(new World(), Object.fromEntries(tables.map(([name, table]) => [name, table.copy()])))
  }
}

/** The tables whose records belong to an institute. */
export type RecordsName = {
  /**
   * Each property maps to its own name or to `never`, and the index at the end joins the names
   * that remain. `transportTrips` stays because a trip has an `instituteId`. `transportSettings`
   * drops out because its record has only an `id`, and `oneTimeCodes` and `copy` drop out because
   * they are not tables.
   */
  [K in keyof World]: World[K] extends Table<infer R> ? (R extends { instituteId: string } ? K : never) : never
}[keyof World]

/**
 * Gives the record type for a table name: `RecordOf<'transportTrips'>` is `Trip`. The record must
 * also have a string `id`, or the result is `never`.
 */
export type RecordOf<K extends RecordsName> =
  World[K] extends Table<infer R extends { id: string; instituteId: string }> ? R : never
