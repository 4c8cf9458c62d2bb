import { MODULE_LABELS } from '../../core/pages/pageLabels.ts'
import { SUPPORT_EMAIL } from '../../core/supportContact.ts'

const { students, documents, timetable, leave, reports, analytics, roles, settings, academics, attendance } =
  MODULE_LABELS

export const FAQS: readonly { q: string; a: string }[] = [
  {
    q: 'How do I add a new student?',
    a: `Open ${students} in the sidebar and choose Add Student. To add a whole class at once, use the bulk import there: it takes a CSV or Excel file made from your institute's template.`,
  },
  {
    q: 'How do I generate a transfer certificate?',
    a: `Transfer certificates are not generated automatically yet. Make them from a template under ${documents}.`,
  },
  {
    q: 'How do I set up or change the timetable?',
    a: `Open ${timetable}, choose a class and fill in its periods. Teachers and families see changes once you publish them.`,
  },
  {
    q: 'How do I approve a leave request?',
    a: `Open ${leave}. Pending requests are at the top, where you can approve or reject each one.`,
  },
  {
    q: 'How do I export attendance or marks reports?',
    a: `Open ${reports}, choose a report and its dates, and download it when it is ready. ${analytics} shows charts only and has no export.`,
  },
  {
    q: 'How do I manage admin roles and permissions?',
    a: `Open ${roles}. A role sets which pages people can open and whether they can make changes there.`,
  },
  {
    q: 'How do I update the institute branding?',
    a: `Open ${settings} and go to the Institute profile tab. The Harbelle app and certificates use the name, logo and contact details from there.`,
  },
  {
    q: 'Where are the attendance settings?',
    a: `Open ${academics} and go to Settings to choose how ${attendance.toLowerCase()} is taken, and by whom. The ${attendance} page is where you fill in registers.`,
  },
  {
    q: 'How do I contact support?',
    a: `Use the Contact and support tab${SUPPORT_EMAIL && ` or write to ${SUPPORT_EMAIL}`}. For how-to questions, check this page first.`,
  },
]
