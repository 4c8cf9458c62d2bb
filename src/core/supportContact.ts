import { readSetting } from './settings.ts'

/** Contact details of the platform's support. Those that a build does not set are not shown. */
export const SUPPORT_EMAIL = readSetting('VITE_SUPPORT_EMAIL')
export const SUPPORT_PHONE_DISPLAY = readSetting('VITE_SUPPORT_PHONE')
export const SUPPORT_PHONE_DIAL = SUPPORT_PHONE_DISPLAY.replaceAll(/[^+\d]/g, '')
export const SUPPORT_HELP_HOST = readSetting('VITE_SUPPORT_HELP_HOST')
export const SUPPORT_HOURS = 'Mon – Fri, 9 AM – 6 PM IST'
