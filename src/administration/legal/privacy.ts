/*
 * Assembles the privacy policy of the admin application as a constant, in the same form as the
 * cookie policy: fixed paragraphs, with operator details filled in from LEGAL_SETTINGS while the
 * module loads. Who is responsible for which data is set out in section 1, and the later sections
 * on consent, retention and rights build on that split between account data and the records of an
 * institute. A change to that split therefore has to be carried through those sections too.
 * Contact details and the date are not written here, so they are changed in the settings.
 */
import type { LegalDocument } from './LegalDocumentPage.tsx'
import { LEGAL_SETTINGS } from './settings.ts'

/**
 * Three contact values are taken separately although the settings currently give them all the same
 * text. Keeping them apart lets each sentence name the right contact if the settings later give
 * them different values: privacyEmail for data requests in sections 1 and 9, grievanceEmail for
 * complaints and supportEmail for help, both in section 14. Each value must read well after the
 * words "write to" or "reach us at", because without a configured address it is a phrase and not
 * an email address.
 */
const { legalName, addressLine, apps, complianceFocus, privacyEmail, grievanceEmail, supportEmail, lastUpdated } =
  LEGAL_SETTINGS

/**
 * The first section has no number, so the numbered ones start at the second array entry and run
 * from 1 to 14; a section added among them shifts the numbers typed into the later titles.
 * Inserted values stand in the middle or at the end of a sentence whose full stop is already in
 * the template, so a setting should not bring its own. With the default address, for example, the
 * postal line ends in the legal name, a comma and "India", followed by the template's full stop.
 * Section 11 leaves the details of stored data to the Cookie Policy, which refers back to this
 * text for personal data.
 */
export const ADMIN_PRIVACY_DOCUMENT: LegalDocument = {
  title: 'Privacy Policy — Tavrin Admin',
  lastUpdated,
  intro:
    'This policy explains what happens to personal data when an institute is run with Tavrin Admin: yours, and that of the people whose records you keep.',
  sections: [
    {
      title: 'Admin-specific privacy',
      paragraphs: [
        'Tavrin Admin works with most of what an institute records: students and their families, staff, attendance, marks, fees, documents and transport. Your role decides which of it you see.',
        'When an administrator accepts a plan or another billing term, we keep a billing record that names the administrator and the time of acceptance.',
      ],
    },
    {
      title: '1. Who we are (Data Fiduciary)',
      paragraphs: [
        `${legalName} is the Data Fiduciary for the accounts of the people who register and use our applications. You can reach us at ${privacyEmail}, or by post at: ${legalName}, ${addressLine}.`,
        'For the records that an institute keeps about its students, parents and staff, the institute is the Data Fiduciary. We process them on its behalf.',
        `This policy covers: ${apps.join('; ')}.`,
        `Our compliance focus: ${complianceFocus}. Where another data protection law applies to you, we respect it too.`,
      ],
    },
    {
      title: '2. Personal data we collect',
      paragraphs: [
        'Account data: your name, email address, mobile number, role and institute, and what we need to check your sign-in.',
        'Institute data: the name, address, contact details and registration details of the institute, and the people who represent it.',
        'Records of the institute: what its staff enter about students, parents, teachers and applicants, for example classes, attendance, marks, fees, documents, photos and transport.',
        'Technical data: the kind of device and browser, the version of the application, network addresses, the token that notifications are sent to, and, where enabled, diagnostics.',
        'Messages to us: what you write in a support request, in feedback or in a complaint.',
      ],
    },
    {
      title: '3. Purpose of processing',
      paragraphs: [
        'To provide the applications: to show, save and pass on the records that an institute works with.',
        'To check who is signing in, and to protect accounts and records against misuse.',
        'To send one-time codes, notifications and announcements.',
        'To answer your questions and to help when something does not work.',
        'To find faults and to make the applications faster and easier to use.',
        'To manage subscriptions and invoices, and to meet our legal duties.',
      ],
    },
    {
      title: '4. Legal basis / consent (India DPDP focus)',
      paragraphs: [
        'We process your account data with the consent that you give when you register, and for the legitimate uses that the DPDP Act permits.',
        'You may withdraw your consent at any time, as easily as you gave it. What was done before remains lawful, but we may no longer be able to offer you an account.',
        'For its own records, the institute makes sure that it has a legal basis, informs the people concerned and obtains their consent where it is needed.',
      ],
    },
    {
      title: '5. How we share information',
      paragraphs: [
        'Within the institute: staff see the records that their role allows.',
        'With families, students and teachers: they see what the institute publishes to them, for example marks, notices and the position of the school bus.',
        'With providers that work for us, for example for hosting, sign-in and the delivery of messages. They may use the data only for this work.',
        'With authorities and courts, where the law obliges us.',
        'We do not sell personal data, and we do not use it for advertising.',
      ],
    },
    {
      title: '6. Cross-border transfers',
      paragraphs: [
        'Some of our providers may process data outside India. This happens only where Indian law permits the transfer.',
        'We oblige these providers to protect the data as this policy describes.',
      ],
    },
    {
      title: '7. Retention',
      paragraphs: [
        'We keep your account data for as long as you have an account, and afterwards only for as long as the law requires or a dispute is open.',
        'The institute decides how long it keeps its records. Some of them, such as admission registers and certificates, must be kept for years by law.',
        'When an institute leaves, it may ask for a copy of its records. We then delete them; backups follow when they expire.',
      ],
    },
    {
      title: '8. Security',
      paragraphs: [
        'We protect personal data with encrypted connections, with roles that limit who sees what, and with sign-in checks. No system is perfectly safe, so please protect your password, your PIN and your device too.',
        'If a breach affects your personal data, we inform you, the institute and the authorities as the law requires.',
      ],
    },
    {
      title: '9. Your rights',
      paragraphs: [
        'You may ask which personal data we hold about you, how we use it and with whom we have shared it.',
        'You may have it corrected, completed, updated or erased, unless the law requires us to keep it.',
        'You may name a person who exercises these rights for you if you die or are no longer able to do so.',
        `Write to ${privacyEmail}. For records that an institute keeps about you, please ask the institute first; we help it to answer you.`,
      ],
    },
    {
      title: '10. Children and students',
      paragraphs: [
        'Institutes keep records of students under 18. The institute obtains the verifiable consent of a parent or guardian where the law requires it.',
        'We show children no advertising and do not build profiles of them for purposes outside their education.',
      ],
    },
    {
      title: '11. Cookies and similar technologies',
      paragraphs: [
        'Our applications keep some data on your device, for example to keep you signed in. The Cookie Policy says what it is and how you can remove it.',
      ],
    },
    {
      title: '12. Automated decisions',
      paragraphs: [
        'Our applications calculate figures and send reminders, but they take no decision with legal or similar effect about a person. Such decisions are taken by people at the institute.',
      ],
    },
    {
      title: '13. Changes to this Policy',
      paragraphs: [
        `We may change this policy. This version is of ${lastUpdated}; a new one appears on this page with its date, and we announce important changes beforehand.`,
      ],
    },
    {
      title: '14. Grievance officer / contact',
      paragraphs: [
        `If you are not content with how we handle your personal data, write to our grievance officer: ${grievanceEmail}.`,
        `For help with an application, write to ${supportEmail}.`,
        `By post, you can reach both at: ${legalName}, ${addressLine}.`,
        'If our answer does not settle the matter, you may turn to the Data Protection Board of India.',
      ],
    },
  ],
}
