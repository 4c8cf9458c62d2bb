import { MODULE_LABELS } from '../../core/pageLabels.ts'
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
    a: `Open ${timetable}, choose a class and fill in its periods. Teachers and families see a change once you publish it.`,
  },
  {
    q: 'How do I approve a leave request?',
    a: `Open ${leave}. Pending requests stand first; approve or reject each one there.`,
  },
  {
    q: 'How do I export attendance or marks reports?',
    a: `Open ${reports}, choose a report and its dates, and download it when it is ready. ${analytics} shows charts only and has no export.`,
  },
  {
    q: 'How do I manage admin roles and permissions?',
    a: `Open ${roles}. A role says which pages its holders can open, and whether they may change anything there.`,
  },
  {
    q: 'How do I update the institute branding?',
    a: `Open ${settings} and the tab Institute profile. The Harbelle app and certificates take the name, the logo and the contact details from there.`,
  },
  {
    q: 'Where are the attendance settings?',
    a: `How ${attendance.toLowerCase()} is taken, and by whom, is decided under ${academics} in the view Settings. ${attendance} itself is where registers are filled in.`,
  },
  {
    q: 'How do I contact support?',
    a: `Use the tab Contact and support${SUPPORT_EMAIL && ` or write to ${SUPPORT_EMAIL}`}. For how-tos, this page is the quickest way.`,
  },
]
