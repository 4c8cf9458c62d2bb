/*
 * Builds 42 students for sample documents from a table of names. A name's row and its place in
 * that row determine the other varying fields, so nothing is random and each load gives the same
 * students. The list is computed once, when the module loads, in order of grade and then of place.
 */
import { twoDigits } from '../../core/format/twoDigits.ts'

export interface DocumentStudent {
  id: string
  admissionNo: string
  name: string
  gender: 'M' | 'F'
  grade: number
  /** "X" */
  gradeLabel: string
  section: 'A' | 'B'
  /** "X-A" */
  classLabel: string
  rollNo: string
  dob: string
  dateOfAdmission: string
  academicYear: string
  parentName: string
  bloodGroup: string
}

/**
 * Indexed by the row in `NAMES`, so both need the same number of entries. An eighth row of names
 * would get no label here.
 */
const ROMAN = ['VI', 'VII', 'VIII', 'IX', 'X', 'XI', 'XII']
const BLOOD_GROUPS = ['O+', 'A+', 'B+', 'AB+', 'O-', 'A-', 'B-', 'AB-']

/** For each grade from 6 on: three students of section A, then three of B. Boys and girls take turns. */
const NAMES = [
  ['Arjun Reddy', 'Diya Kapoor', 'Kabir Singh', 'Anika Pillai', 'Rohan Gupta', 'Sara Thomas'],
  ['Vihaan Joshi', 'Myra Sethi', 'Aarav Kulkarni', 'Kiara Dutta', 'Ishaan Verma', 'Navya Hegde'],
  ['Reyansh Mehta', 'Pari Saxena', 'Advait Naidu', 'Ira Chopra', 'Krish Agarwal', 'Avni Bhat'],
  ['Atharv Desai', 'Saanvi Krishnan', 'Ayaan Sheikh', 'Tanya George', 'Dhruv Malhotra', 'Prisha Roy'],
  ['Aditya Rao', 'Meera Subramanian', 'Samar Gill', 'Nisha Fernandes', 'Varun Mishra', 'Lakshmi Menon'],
  ['Karthik Raman', 'Ananya Ghosh', 'Farhan Ali', 'Pooja Deshmukh', 'Nikhil Bansal', 'Ritika Sinha'],
  ['Siddharth Iyer', 'Kavya Murthy', 'Rahul Chauhan', 'Sneha Patel', 'Manav Khanna', 'Aditi Banerjee'],
]

function documentStudent(name: string, gradeIndex: number, place: number): DocumentStudent {
  const grade = gradeIndex + 6
  // Grades 6 to 9 give three digits and grades 10 to 12 give four. The admission number keeps the
  // last three: '601' stays whole, while '1206' becomes '206'.
  const number = `${grade}${twoDigits(place + 1)}`
  const section = place < 3 ? 'A' : 'B'
  // The birth year also falls by one per row, from 2013, so admission comes eleven calendar years
  // after birth in each grade.
  const admissionYear = 2024 - gradeIndex
  const gradeLabel = ROMAN[gradeIndex]!
  // A running number from 0 to 41; the 6 is the length of a row in `NAMES`. It spreads birthdays
  // and blood groups. Turn 41 gives month 41 % 12 + 1 = 6, day 205 % 28 + 1 = 10 and blood group
  // 41 % 8 = 1, 'A+'. Days stop at 28, so the date exists in each month.
  const turn = gradeIndex * 6 + place
  return {
    id: `STU-${number}`,
    admissionNo: `ADM/${admissionYear}/${number.slice(-3)}`,
    name,
    gender: place % 2 === 0 ? 'M' : 'F',
    grade,
    gradeLabel,
    section,
    classLabel: `${gradeLabel}-${section}`,
    rollNo: twoDigits((place % 3) + 1),
    dob: `${2013 - gradeIndex}-${twoDigits((turn % 12) + 1)}-${twoDigits(((turn * 5) % 28) + 1)}`,
    dateOfAdmission: `${admissionYear}-06-01`,
    academicYear: '2025-26',
    parentName: `${place % 2 === 0 ? 'Sunita' : 'Prakash'} ${name.split(' ').at(-1)}`,
    bloodGroup: BLOOD_GROUPS[turn % BLOOD_GROUPS.length]!,
  }
}

export const DEMO_DOCUMENT_STUDENTS = NAMES.flatMap((names, gradeIndex) =>
  names.map((name, place) => documentStudent(name, gradeIndex, place)),
)
