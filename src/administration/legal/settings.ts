/*
 * Gathers the operator details for the legal documents in one object, computed once at load time
 * from build settings and fixed defaults. The documents copy its values straight into their
 * sentences, so each value has to be a phrase that fits there.
 */
import { readSetting } from '../../core/settings.ts'
import { SUPPORT_EMAIL } from '../../core/supportContact.ts'

/**
 * Also part of the default for exclusiveJurisdiction, so a new name changes that phrase as well.
 */
const legalName = 'Tavrin'
/**
 * The operator || also replaces an empty string, not just a missing value. The fallback is worded
 * to follow "write to", and all four email fields below share the result.
 */
const email = SUPPORT_EMAIL || 'the support contact named in the app'

/** Operator details in the legal documents, with defaults for builds that do not set them. */
export const LEGAL_SETTINGS = {
  legalName,
  addressLine: readSetting('VITE_OPERATOR_ADDRESS') || 'India',
  governingLaw: 'Laws of India',
  exclusiveJurisdiction: readSetting('VITE_OPERATOR_COURTS') || `courts at the seat of ${legalName}, India`,
  contactEmail: email,
  privacyEmail: email,
  grievanceEmail: email,
  supportEmail: email,
  apps: [
    'Tavrin Admin (institute administrators and office staff)',
    'Harbelle (parents, students and teachers)',
    'Tavrin Admissions (applicants and their families)',
    'Tavrin Careers (people who apply for a post)',
    'Tavrin Transport (drivers and attendants)',
    'Korvo (the Tavrin platform team)',
  ],
  complianceFocus: 'India Digital Personal Data Protection Act, 2023 (DPDP Act) first',
  lastUpdated: '4 September 2026',
}
