/*
 * Creates an empty world and lets each part of the school data add its rows to it. All parts write
 * to the same world, and several read what earlier ones have stored, so the order of the calls is
 * part of the logic. Nothing is kept between calls, so each call gives a new, independent world.
 */
import { World } from '../world.ts'
import { addAccounts, addInstitutes, type SharedSecrets } from './accounts.ts'
import { addAdministration } from './administration.ts'
import { addAdmissions } from './admissions.ts'
import { addCalendar } from './calendar.ts'
import { addCareers } from './careers.ts'
import { addCommunication } from './communication.ts'
import { addDailyRecords } from './dailyRecords.ts'
import { addDocuments } from './documents.ts'
import { addExams } from './exams.ts'
import { addFees } from './fees.ts'
import { addMarks } from './marks.ts'
import { addNeemgrove } from './neemgrove.ts'
import { addPeepalBank } from './peepalBank.ts'
import { NEEMGROVE, PEEPAL_BANK } from './place.ts'
import { phoneNumbers } from './random.ts'
import { addRegistrations } from './registrations.ts'
import { addReports } from './reports.ts'
import { addTransfers } from './transfers.ts'
import { addTransport } from './transport.ts'
import { addYearsOf } from './years.ts'

/** The initial data: the same at every start, with all dates relative to today. */
export function firstWorld(secrets: SharedSecrets): World {
  const world = new World()
  addInstitutes(world)
  addAccounts(world, secrets, phoneNumbers(1))
  addRegistrations(world)
  addYearsOf(world, NEEMGROVE)
  addYearsOf(world, PEEPAL_BANK)
  addNeemgrove(world, secrets)
  addPeepalBank(world, secrets)
  addCalendar(world)
  addExams(world)
  addMarks(world)
  addFees(world)
  // Needs the students of both schools, and gives one of them the personal data of another.
  addTransfers(world)
  // Needs the students of the first school with their addresses, because seats are given by
  // street.
  addTransport(world, secrets)
  addCommunication(world)
  addDocuments(world)
  addAdmissions(world)
  addCareers(world)
  addAdministration(world, secrets)
  addDailyRecords(world)
  addReports(world)
  return world
}
