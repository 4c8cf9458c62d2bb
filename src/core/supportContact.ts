import { readSetting } from './settings.ts'

/** How to reach the makers of the platform. A build may lack each of them: then it is not offered. */
export const SUPPORT_EMAIL = readSetting('VITE_SUPPORT_EMAIL')
export const SUPPORT_PHONE_DISPLAY = readSetting('VITE_SUPPORT_PHONE')
export const SUPPORT_PHONE_DIAL = SUPPORT_PHONE_DISPLAY.replaceAll(/[^+\d]/g, '')
export const SUPPORT_HELP_HOST = readSetting('VITE_SUPPORT_HELP_HOST')
export const SUPPORT_HOURS = 'Mon – Fri, 9 AM – 6 PM IST'
