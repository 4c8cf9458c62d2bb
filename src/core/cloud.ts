import type { FirebaseApp, FirebaseOptions } from '@firebase/app'
import type { Messaging } from '@firebase/messaging'
import { readSetting } from './settings.ts'

type CloudWebConfig = Required<Omit<FirebaseOptions, 'databaseURL'>>

let app: FirebaseApp | null = null

/** The cloud project that push messages and analytics go through; null in a build without one. */
export function resolveFirebaseWebConfig(): CloudWebConfig | null {
  const config = {
    apiKey: readSetting('VITE_CLOUD_API_KEY'),
    authDomain: readSetting('VITE_CLOUD_AUTH_DOMAIN'),
    projectId: readSetting('VITE_CLOUD_PROJECT_ID'),
    storageBucket: readSetting('VITE_CLOUD_STORAGE_BUCKET'),
    messagingSenderId: readSetting('VITE_CLOUD_SENDER_ID'),
    appId: readSetting('VITE_CLOUD_APP_ID'),
    measurementId: readSetting('VITE_CLOUD_MEASUREMENT_ID'),
  }
  return config.apiKey && config.projectId && config.appId ? config : null
}

/** Loads the Firebase package on the first call, because few visits need it. */
export async function getFirebaseApp(): Promise<FirebaseApp | null> {
  const config = resolveFirebaseWebConfig()
  if (!config) return null
  const { initializeApp } = await import('@firebase/app')
  app ??= initializeApp(config)
  return app
}

/**
 * Returns the client for web push messages; null when the browser does not support web push or the build does not
 * configure it.
 */
export async function getFirebaseMessaging(): Promise<Messaging | null> {
  if (typeof window === 'undefined' || !resolveFirebaseWebConfig()?.messagingSenderId) return null
  try {
    const cloud = await getFirebaseApp()
    const { getMessaging, isSupported } = await import('@firebase/messaging')
    return cloud && (await isSupported()) ? getMessaging(cloud) : null
  } catch {
    return null
  }
}
