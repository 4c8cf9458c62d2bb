/*
 * Puts together the terms and conditions for the admin application as constant data, following the
 * same pattern as the two policies. Most paragraphs are fixed wording; the operator's name,
 * address, contact, applicable law and courts are inserted from LEGAL_SETTINGS when the module is
 * first loaded. The text leans on the policies instead of repeating them: section 8 points to
 * both, and section 14 leaves the deletion of records to the Privacy Policy. An edit to retention
 * or storage there therefore also changes what these terms refer to.
 */
import type { LegalDocument } from './LegalDocumentPage.tsx'
import { LEGAL_SETTINGS } from './settings.ts'

/**
 * The law and the courts are used only in section 15 and have to fit its grammar, because both
 * follow the word "the". The default law gives "governed by the Laws of India", and the default
 * courts give "decided exclusively by the courts at the seat of", then the legal name and "India".
 * A configured value for the courts must likewise start without an article and without a capital
 * that would look odd in mid-sentence.
 */
const { legalName, addressLine, apps, contactEmail, governingLaw, exclusiveJurisdiction, lastUpdated } = LEGAL_SETTINGS

/**
 * As in the privacy policy, an unnumbered section with the rules special to administrators comes
 * first, and the numbers 1 to 17 are part of the titles. Section 2 defines "The Services" as the
 * joined list of applications, so adding an entry to that setting widens every clause that uses
 * the term. The date stands only in the lastUpdated field here, and section 17 relies on it when
 * it says that a new version carries a new date. That setting is shared with both policies, so
 * changing it for these terms gives them the new date as well.
 */
export const ADMIN_TERMS_DOCUMENT: LegalDocument = {
  title: 'Terms & Conditions — Tavrin Admin',
  lastUpdated,
  intro:
    'These Terms apply to institute administrators and office staff who run a school or college with Tavrin Admin.',
  sections: [
    {
      title: 'Admin-specific terms',
      paragraphs: [
        'Grant access with care. Give each member of staff an account of their own and only the role that their work needs, and withdraw it when they leave.',
        'If you accept a plan, a price or another billing term in Tavrin Admin, you confirm that you have the authority to accept it for your institute.',
        'You are responsible for the operational data that you and your staff enter or import, such as student, staff, attendance and fee records: it must be accurate, and your institute must have collected it lawfully.',
      ],
    },
    {
      title: '1. Acceptance of these Terms',
      paragraphs: [
        `These Terms are an agreement between you and ${legalName}. You accept them when you create an account or use any of the Services.`,
        'If you use the Services for an institute, you also accept these Terms on its behalf and confirm that you are allowed to do so.',
        'If you do not agree with these Terms, please do not use the Services.',
      ],
    },
    {
      title: '2. About Tavrin and the Services',
      paragraphs: [
        `${legalName} makes software with which schools and colleges organise their daily work and stay in touch with families.`,
        `“The Services” means these applications: ${apps.join('; ')}.`,
        'We review every institute that registers. Its dashboard opens once the registration has been approved.',
        `Our postal address is: ${legalName}, ${addressLine}.`,
      ],
    },
    {
      title: '3. Eligibility and account registration',
      paragraphs: [
        'You must be at least 18 years old to register an institute or to hold a staff account. Students use the Services through their institute and, where the law requires it, with the consent of a parent or guardian.',
        'Give correct and complete details when you register, and keep them up to date.',
        'Your account is yours alone. Do not share your password, your PIN or a one-time code with anyone. We never ask you for them by phone, email or message.',
        'If you think that someone else has used your account, change your password and tell your institute and us immediately.',
        'We may decline a registration that is incomplete, that we cannot verify, or that is made for an institute without its authority.',
      ],
    },
    {
      title: '4. Roles and institute responsibility',
      paragraphs: [
        'Each institute decides who receives an account and what each role may see and change.',
        'The institute is responsible for what its staff do in the Services, and for the decisions that it takes with their help.',
        'Questions about a mark, an attendance entry, a fee or an admission go to the institute first. We do not take these decisions and cannot change them.',
      ],
    },
    {
      title: '5. Acceptable use',
      paragraphs: [
        'Use the Services only for the lawful work of your institute, and open only the records that this work needs.',
        'Do not try to reach data that is not meant for you, to get around a security measure, to overload the Services, or to copy their content by automated means.',
        'Do not upload or send anything that is unlawful, abusive or misleading, that infringes the rights of others, or that contains harmful code.',
        'Do not sell, rent or lend access to the Services to anyone outside your institute.',
      ],
    },
    {
      title: '6. Content, licences, and intellectual property',
      paragraphs: [
        'The records, files and messages that your institute puts into the Services remain its own.',
        'Your institute allows us to store, process and display this content as far as we need to in order to provide the Services, and for no longer.',
        'The software, its design and the product names belong to us or to our licensors. While your account is active, you may use them as these Terms describe; this right is not exclusive and cannot be passed on.',
        'If you send us an idea for the Services, we may use it without owing you a payment.',
      ],
    },
    {
      title: '7. Subscriptions, offline payments, and invoices',
      paragraphs: [
        'The plan, the price and the period of a subscription are those that your institute has agreed with us. Taxes are added as the law requires.',
        'Subscriptions are paid offline, for example by bank transfer or cheque, against an invoice that we issue to the institute.',
        'A payment counts from the day on which we receive it. If an invoice stays unpaid after a reminder, we may restrict the Services until it is settled.',
        'Amounts already paid are not refunded, unless the law or the agreed plan says otherwise.',
        'Fees that families owe to an institute are a matter between the two. The Services record such payments and print receipts for the institute; we do not collect or hold this money.',
      ],
    },
    {
      title: '8. Privacy, cookies, and data protection',
      paragraphs: [
        'Our Privacy Policy explains how we handle personal data, and our Cookie Policy what the Services keep on your device.',
        'For the records of students, parents and staff, the institute decides why and how they are used. We process them on its behalf and on its instructions.',
        'The institute informs the people concerned and obtains the consents that the law requires, in particular those of parents and guardians.',
      ],
    },
    {
      title: '9. Third-party services',
      paragraphs: [
        'Parts of the Services rely on other providers, for example for hosting, sign-in, notifications and maps. Where you use such a service directly, its own terms apply as well.',
        'Links may lead to websites that we do not control. We are not responsible for their content.',
      ],
    },
    {
      title: '10. Availability, changes, and demos',
      paragraphs: [
        'We work to keep the Services available, but maintenance, faults and poor connections can interrupt them. Changes that you make offline are sent once your device is connected again; please check that they have arrived.',
        'We may improve, change or withdraw features. If a change takes away something that your institute depends on, we give notice in good time where we can.',
        'Demonstrations show made-up data and may be reset at any time. Do not enter real personal data in them.',
      ],
    },
    {
      title: '11. Disclaimers',
      paragraphs: [
        'As far as the law allows, we provide the Services as they are and as they are available, without a promise that they are free of errors or suit a particular purpose.',
        'Figures, reports and reminders are there to help you. Check them before you rely on them for an important decision.',
        'Nothing in these Terms takes away a right that the law does not allow to be excluded.',
      ],
    },
    {
      title: '12. Limitation of liability',
      paragraphs: [
        'As far as the law allows, we are not liable for indirect losses, such as lost profit, lost reputation or the cost of a replacement service.',
        'Our total liability for all claims in connection with the Services is limited to the amount that your institute paid for them in the twelve months before the event. This limit does not apply where the law forbids it.',
      ],
    },
    {
      title: '13. Indemnity',
      paragraphs: [
        'If someone makes a claim against us because your institute or its staff broke these Terms, the law or the rights of others, the institute compensates us for the reasonable costs and damages that result.',
      ],
    },
    {
      title: '14. Suspension and termination',
      paragraphs: [
        'An institute may stop using the Services at any time by writing to us. A subscription then ends with the period that has been paid for.',
        'We may suspend or close an account that breaks these Terms, endangers the Services or stays unpaid. Where we can, we give notice first and a chance to put things right.',
        'When the agreement ends, the institute may ask for a copy of its records. After that we delete them as the Privacy Policy describes.',
      ],
    },
    {
      title: '15. Governing law and disputes',
      paragraphs: [
        `These Terms are governed by the ${governingLaw}.`,
        'If we disagree about something, please write to us first. Most questions can be settled by talking.',
        `What cannot be settled in this way is decided exclusively by the ${exclusiveJurisdiction}.`,
      ],
    },
    {
      title: '16. Grievance and contact',
      paragraphs: [
        `For questions and complaints about the Services or these Terms, write to ${contactEmail}.`,
        `By post, you can reach us at: ${legalName}, ${addressLine}.`,
        'Please tell us your name, your institute and what happened, so that we can help you quickly. Never include a password, a PIN or a one-time code.',
      ],
    },
    {
      title: '17. General',
      paragraphs: [
        'These Terms, together with the plan that your institute has agreed with us, are the whole agreement about the Services. If one part of them is not valid, the rest still applies.',
        'If we do not enforce a right immediately, we do not give it up. You may not transfer the agreement to someone else without our consent.',
        'We may change these Terms. The new version appears on this page with a new date and applies from then on; we announce important changes beforehand.',
      ],
    },
  ],
}
