import { readText, writeText } from '../storage/storage.ts'
import { withTimeLimit } from '../timing/timeLimit.ts'
import type { AlertVariant } from './inAppAlerts.ts'

const STORAGE_KEY = 'tavrin.alert-chimes-enabled'

/** Frequency in Hz, start and duration in seconds, peak gain. */
type Tone = [frequency: number, start: number, duration: number, peak: number]

const SOFT: Tone[] = [[520, 0, 0.12, 0.08]]
const ALERT: Tone[] = [
  [880, 0, 0.1, 0.14],
  [988, 0.14, 0.12, 0.16],
]
const ALARM: Tone[] = [
  [880, 0, 0.12, 0.18],
  [1046, 0.16, 0.12, 0.2],
  [880, 0.34, 0.12, 0.18],
  [1175, 0.5, 0.16, 0.22],
]
/** A gain that nobody can hear. Not 0, because an exponential ramp cannot start or end at 0. */
const SILENCE = 0.0001

let enabled = true
let audio: AudioContext | null = null

function setAlertChimesEnabled(on: boolean) {
  enabled = on
}

export function loadAlertChimesPreference() {
  const stored = readText(STORAGE_KEY)
  return stored !== '0' && stored !== 'false'
}

export function saveAlertChimesPreference(on: boolean) {
  writeText(STORAGE_KEY, on ? '1' : '0')
  setAlertChimesEnabled(on)
}

export const bootstrapAlertChimesPreference = () => setAlertChimesEnabled(loadAlertChimesPreference())

function getChimeAudioContext() {
  if (typeof window === 'undefined' || !enabled) return null
  try {
    audio ??= new AudioContext()
  } catch {
    // The audio device may be in use by another app. The next chime tries again.
  }
  return audio
}

/** Schedules one tone by the clock of the audio context, so that the rhythm stays right while the page is busy. */
function scheduleChimeTone(context: AudioContext, [frequency, delay, duration, peak]: Tone) {
  const start = context.currentTime + delay
  const oscillator = new OscillatorNode(context, { type: 'sine', frequency })
  const gain = new GainNode(context, { gain: SILENCE })
  gain.gain.setValueAtTime(SILENCE, start)
  gain.gain.exponentialRampToValueAtTime(peak, start + 0.01)
  gain.gain.exponentialRampToValueAtTime(SILENCE, start + duration)
  oscillator.connect(gain).connect(context.destination)
  oscillator.start(start)
  oscillator.stop(start + duration + 0.02)
}

async function play(tones: Tone[]) {
  const context = getChimeAudioContext()
  if (!context) return
  try {
    // Browsers may block sound until the first click. Drop a blocked chime, so that chimes do not pile up and then play
    // all at once.
    await withTimeLimit(context.resume(), 1000)
    for (const tone of tones) scheduleChimeTone(context, tone)
  } catch {
    // Skip this chime, because the browser does not allow sound yet.
  }
}

const playNotificationChime = () => play(SOFT)
const playAlertChime = () => play(ALERT)
export const playAlarmChime = () => play(ALARM)
export const playChimeForVariant = (variant: AlertVariant) =>
  variant === 'alert' ? playAlertChime() : playNotificationChime()
