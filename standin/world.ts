import type { InstituteRegistration } from '../src/core/auth/registration.ts'
import type { AcademicYearDto } from '../src/data/academicYears.ts'
import type { ClassDto, SectionDto } from '../src/data/classes.ts'
import type { SubjectDto } from '../src/data/subjects.ts'
import type { TeacherDto } from '../src/data/teachers.ts'
import type { InstituteDto, InstituteSettingsDto } from '../src/core/institute/records.ts'
import type { AccessRole, Account, Membership, PushDevice, StaffLogin, StaffMember } from './identity/rows.ts'
import { OneTimeCodes } from './identity/oneTimeCodes.ts'
import { Table } from './kit/table.ts'

/** Every record of every institute. A new kind of record takes one line. */
export class World {
  readonly oneTimeCodes = new OneTimeCodes()

  readonly accounts = new Table<Account>('This account')
  readonly institutes = new Table<InstituteDto>('This institute')
  /** The id is the institute's. */
  readonly settings = new Table<InstituteSettingsDto & { id: string }>('This institute')
  readonly memberships = new Table<Membership>('This membership')
  readonly staffLogins = new Table<StaffLogin>('This staff login')
  readonly accessRoles = new Table<AccessRole>('This access role')
  readonly staff = new Table<StaffMember>('This staff member')
  readonly registrations = new Table<InstituteRegistration>('This registration')
  readonly pushDevices = new Table<PushDevice>('This device')

  readonly academicYears = new Table<AcademicYearDto>('This academic year')
  readonly classes = new Table<ClassDto>('This class')
  readonly sections = new Table<SectionDto>('This section')
  readonly subjects = new Table<SubjectDto>('This subject')
  readonly teachers = new Table<TeacherDto>('This teacher')
}
