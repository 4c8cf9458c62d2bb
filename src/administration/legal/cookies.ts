/*
 * Builds the text of the cookie policy as one constant object, with no function to call. The
 * values that can differ between builds come from LEGAL_SETTINGS; everything else is fixed prose
 * in a list of sections, each with a title and its paragraphs. The templates are filled in once,
 * when the module loads, so the settings module must be evaluated first, which the import ensures.
 * The result is plain data whose shape the LegalDocument type checks.
 */
import type { LegalDocument } from './LegalDocumentPage.tsx'
import { LEGAL_SETTINGS } from './settings.ts'

/**
 * These values are copied out once at load time and the templates below use them as plain strings.
 * Only apps is a list, so it needs a join before it can stand in a sentence.
 */
const { legalName, addressLine, apps, privacyEmail, lastUpdated } = LEGAL_SETTINGS

/**
 * The section numbers are typed into the titles, so adding or moving a section means renumbering
 * those after it by hand. The intro joins the application names with semicolons because some
 * entries contain commas themselves: with six entries the sentence gets five separators and stays
 * readable. The date is used twice, as the lastUpdated field and inside section 8, and both take
 * it from the same setting so that they cannot differ. The statements on storage, such as
 * preferences that stay after signing out, are fixed text and do not follow a change in how the
 * applications store data.
 */
export const COOKIE_POLICY_DOCUMENT: LegalDocument = {
  title: 'Cookie Policy — Tavrin',
  lastUpdated,
  intro: `This policy covers the cookies, local storage, session storage and similar technologies that ${legalName} uses across its applications: ${apps.join('; ')}.`,
  sections: [
    {
      title: '1. What are cookies and similar technologies?',
      paragraphs: [
        'Cookies are small texts that a website keeps in your browser and receives back with your next visit.',
        'Local storage, session storage and the browser’s own database do a similar job, but what they hold stays on your device until the application reads it. Our applications mostly use these.',
      ],
    },
    {
      title: '2. Who sets cookies?',
      paragraphs: [
        `${legalName} sets most of these items itself, for the application that you have open.`,
        'Providers that work for us, for example for sign-in, notifications and diagnostics, may set items that their part of the work needs.',
        'The website of your institute is not part of our applications and has its own rules.',
      ],
    },
    {
      title: '3. Types of cookies we use',
      paragraphs: [
        'Strictly necessary items keep you signed in, remember which institute you are working in, and hold changes that you made offline until they can be sent.',
        'Functional and preference items remember your choices, such as the theme, the text size and the sound of alerts, and keep recent lists at hand so that pages open quickly.',
        'Performance and diagnostics items help us to find faults and slow pages. They are set only when diagnostics are enabled.',
        'Demonstration data is what demo mode keeps in local storage: made-up records that you can change without touching a real institute.',
      ],
    },
    {
      title: '4. Why we use them',
      paragraphs: [
        'To let you work without signing in again on every page, and to protect your account.',
        'To keep the applications quick, and usable when the connection is poor.',
        'Not for advertising, and not to follow you across other websites.',
      ],
    },
    {
      title: '5. Duration',
      paragraphs: [
        'Session items disappear when you close the tab or the browser.',
        'Other items stay until they expire, until you sign out or until you remove them. Preferences stay after signing out, so that the application looks familiar when you return.',
      ],
    },
    {
      title: '6. Your choices',
      paragraphs: [
        'You can see, remove and block cookies and stored data in the settings of your browser or device.',
        'If you remove them, you are signed out, your preferences are lost, and so are offline changes that have not been sent yet. If you block them, you cannot sign in.',
        'Notifications can be switched off separately, in the settings of your browser or device.',
      ],
    },
    {
      title: '7. Personal data and cookies',
      paragraphs: [
        'Some of these items contain personal data, for example your name or records that you have opened. Our Privacy Policy applies to them. On a shared device, always sign out when you finish.',
      ],
    },
    {
      title: '8. Updates',
      paragraphs: [
        `We may change this policy when our applications change. This version is of ${lastUpdated}; a new one appears on this page with its date.`,
      ],
    },
    {
      title: '9. Contact',
      paragraphs: [
        `For questions about this policy, write to ${privacyEmail}.`,
        `By post, you can reach us at: ${legalName}, ${addressLine}.`,
      ],
    },
  ],
}
