import { addDays, today } from '../kit/time.ts'

const GIRLS =
  'Aditi Ananya Anjali Asha Bhavna Chitra Divya Gauri Harini Isha Jyoti Kavya Lakshmi Leela Maya Meena Nandini Neha Nisha Pooja Priya Rekha Ritu Saira Sneha Sonal Sunita Tara Uma Yamini'
const BOYS =
  'Abhay Aditya Ajay Akash Anil Arun Ashwin Dev Farhan Ganesh Gopal Harish Jatin Kartik Kunal Manoj Naveen Nikhil Omkar Pranav Ravi Samuel Sanjay Siddharth Suresh Tarun Varun Vijay Vikram Yash'
const SURNAMES =
  'Agarwal Ahmed Banerjee Bhat Chauhan Das Desai Fernandes Ghosh Gupta Hegde Iyer Jain Joshi Kulkarni Menon Mishra Patil Paul Pillai Rao Reddy Saxena Sen Shetty Thomas Varma Yadav'
const STREETS = ['Lake Road', 'Temple Street', 'Station Road', 'Market Lane', 'Garden Street']

const NAMES = { female: GIRLS.split(' '), male: BOYS.split(' ') }
const FAMILIES = SURNAMES.split(' ')

/**
 * Random choices that are the same at every start. Each kind of record has its own generator, so that adding a new
 * kind does not change the others.
 */
export class Random {
  private state: number

  constructor(kind: string) {
    this.state = 2607
    for (const letter of kind) this.state = Math.imul(this.state ^ letter.charCodeAt(0), 0x01000193)
  }

  /** A number from 0 (inclusive) to 1 (exclusive). */
  next(): number {
    this.state = (this.state + 0x6d2b79f5) | 0
    let value = Math.imul(this.state ^ (this.state >>> 15), 1 | this.state)
    value = (value + Math.imul(value ^ (value >>> 7), 61 | value)) ^ value
    return ((value ^ (value >>> 14)) >>> 0) / 4_294_967_296
  }

  /** A whole number from 0 (inclusive) to `end` (exclusive). */
  below(end: number): number {
    return Math.floor(this.next() * end)
  }

  chance(share: number): boolean {
    return this.next() < share
  }

  pick<T>(list: readonly T[]): T {
    return list[this.below(list.length)]!
  }

  gender(): 'female' | 'male' {
    return this.chance(0.5) ? 'female' : 'male'
  }

  firstName(gender: 'female' | 'male'): string {
    return this.pick(NAMES[gender])
  }

  surname(): string {
    return this.pick(FAMILIES)
  }

  address(): string {
    return `${1 + this.below(240)} ${this.pick(STREETS)}, Ashapur`
  }

  /**
   * A date of birth for somebody who is `age` years old. Never today, because birthdays today are assigned on purpose.
   */
  birthday(age: number): string {
    const year = Number(today().slice(0, 4)) - age
    return addDays(`${year}${today().slice(4)}`, -1 - this.below(363))
  }
}

export const bornToday = (age: number) => {
  const [year, month, day] = today().split('-') as [string, string, string]
  // Only every fourth year has a 29 February.
  const years = month === '02' && day === '29' ? Math.round(age / 4) * 4 : age
  return `${Number(year) - years}-${month}-${day}`
}

/** Returns ten-digit numbers in ascending order. Each kind of person starts at a different one. */
export function phoneNumbers(first: number): () => string {
  let next = 9_000_000_000 + first
  return () => String(next++)
}
