/*
 * Builds the fixed list of portal accounts when the module loads. Student and parent entries look
 * up the child in the roster, so names and classes are written down just there, while teachers and
 * the office are spelled out in full. The helpers merge objects from general to specific: shared
 * contact fields first, then the role, then the login, and a later field replaces an earlier one.
 */
import { twoDigits } from '../../core/format/twoDigits.ts'
import { DEMO_TRANSPORT_STUDENTS } from './studentRoster.ts'

interface LinkedChild {
  name: string
  studentId: string
  classSection: string
  rollNo: string
}

/**
 * The optional fields go with the role: class, roll number and `studentId` for students,
 * `linkedChildren` for parents, department and `employeeId` for staff. The type does not enforce
 * this, so readers have to test the fields themselves.
 */
export interface PortalAccount {
  id: string
  name: string
  role: 'Teacher' | 'Student' | 'Parent' | 'Sub-admin'
  portal: 'Faculty' | 'Student' | 'Parent' | 'Admin'
  lastLogin: string
  status: 'active' | 'pending' | 'suspended'
  email: string
  phone: string
  /** Plain text, so that you can sign in to a demonstration. Production code must not import this file. */
  password: string
  classSection?: string
  rollNo?: string
  studentId?: string
  linkedChildren?: LinkedChild[]
  department?: string
  employeeId?: string
  subjects?: string[]
  assignedSections?: string[]
}

/**
 * What is given by hand for each student or parent. `status` is optional because `contact` already
 * supplies 'active'.
 */
type Login = Pick<PortalAccount, 'lastLogin' | 'password'> & Partial<Pick<PortalAccount, 'status'>>

/**
 * Expects a name of two words, because `replace` with a string changes just the first space into a
 * dot. Six zeros before a four-digit number make a phone number of ten digits.
 */
const contact = (number: number, name: string) => ({
  id: `ACC-${number}`,
  name,
  email: `${name.toLowerCase().replace(' ', '.')}@school.example`,
  phone: `000000${number}`,
  status: 'active' as const,
})

/** The student's name, class and roll number. The roll number is derived from the student's position in the roster. */
function placeOf(studentId: string): LinkedChild {
  // The id must be in the roster. For an unknown id the index is -1, and the destructuring below
  // throws while the module loads.
  const index = DEMO_TRANSPORT_STUDENTS.findIndex(({ id }) => id === studentId)
  const { name, gradeLabel } = DEMO_TRANSPORT_STUDENTS[index]!
  // Roll numbers start at 7: 'STU-1045' has index 3 and gets 10. Reordering the roster therefore
  // changes them.
  return { name, studentId, classSection: gradeLabel, rollNo: twoDigits(index + 7) }
}

function student(number: number, studentId: string, login: Login): PortalAccount {
  // `contact` takes the name as an argument; the rest of the place supplies `studentId`,
  // `classSection` and `rollNo` for the account.
  const { name, ...place } = placeOf(studentId)
  // `login` comes last so that its status can replace 'active', as it does for the suspended
  // account 9008.
  return { ...contact(number, name), ...place, role: 'Student', portal: 'Student', ...login }
}

/**
 * Links exactly one child, with the same place that the child's own account shows.
 */
const parent = (number: number, name: string, childId: string, login: Login): PortalAccount => ({
  ...contact(number, name),
  role: 'Parent',
  portal: 'Parent',
  linkedChildren: [placeOf(childId)],
  ...login,
})

export const DEMO_PORTAL_ACCOUNTS: PortalAccount[] = [
  {
    ...contact(9001, 'Anu Thomas'),
    role: 'Teacher',
    portal: 'Faculty',
    department: 'Mathematics',
    employeeId: 'EMP-2011',
    subjects: ['Mathematics', 'Physics'],
    assignedSections: ['10-A', '10-B', '9-A'],
    lastLogin: '12 min ago',
    password: 'Teacher@Anu1',
  },
  student(9002, 'STU-1042', { lastLogin: '1 h ago', password: 'Student@Isha4' }),
  parent(9003, 'Ravi Nair', 'STU-1042', { lastLogin: '3 h ago', password: 'Parent@Ravi21' }),
  student(9004, 'STU-1043', { lastLogin: 'yesterday', password: 'Student@Dev43' }),
  student(9005, 'STU-1044', { lastLogin: '2 h ago', password: 'Student@Riya7' }),
  parent(9006, 'Hina Shah', 'STU-1044', { lastLogin: '2 d ago', password: 'Parent@Hina38' }),
  {
    ...contact(9007, 'Joy Varghese'),
    role: 'Teacher',
    portal: 'Faculty',
    department: 'English',
    employeeId: 'EMP-2027',
    subjects: ['English', 'History'],
    assignedSections: ['11-A', '11-B', '12-A'],
    lastLogin: '40 min ago',
    password: 'Teacher@Joy5',
  },
  student(9008, 'STU-1045', { lastLogin: '5 d ago', password: 'Student@Om12', status: 'suspended' }),
  student(9009, 'STU-1046', { lastLogin: '4 h ago', password: 'Student@Tara9' }),
  parent(9010, 'Uma Iyer', 'STU-1046', { lastLogin: '6 h ago', password: 'Parent@Uma64' }),
  student(9011, 'STU-1047', { lastLogin: '1 d ago', password: 'Student@Neel3' }),
  student(9012, 'STU-1048', { lastLogin: '25 min ago', password: 'Student@Anya8' }),
  parent(9013, 'Amit Rao', 'STU-1048', { lastLogin: '9 d ago', password: 'Parent@Amit57', status: 'pending' }),
  {
    ...contact(9014, 'Nita Kamble'),
    role: 'Sub-admin',
    portal: 'Admin',
    department: 'Administration',
    employeeId: 'EMP-1004',
    lastLogin: '3 min ago',
    password: 'Admin@Nita72',
  },
]
