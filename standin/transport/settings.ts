/*
 * Reads and saves the transport settings of one institute. An institute has no record until its
 * first PUT, and `settingsOf` answers with the defaults until then. Both endpoints answer through
 * `settingsOf`, so clients get the same shape in either case.
 */
import type { TransportSettingsDto } from '../../src/data/transport/transportSettings.ts'
import type { Api } from '../kit/api.ts'
import { clock, flag, list, nullable, text, whole } from '../kit/body.ts'
import { without } from '../kit/without.ts'
import type { World } from '../world.ts'
import { latitude, longitude, radius } from './routes.ts'

const DEFAULTS: TransportSettingsDto = {
  defaultNotificationRadiusM: 100,
  defaultPickupBufferMins: 5,
  workingDays: [1, 2, 3, 4, 5, 6],
  notificationsEnabled: true,
  rememberEnabled: true,
  defaultPickupTime: '07:30',
  schoolLocationLabel: null,
  schoolLatitude: null,
  schoolLongitude: null,
  schoolNotificationRadiusM: 100,
}

function settingsOf(world: World, instituteId: string): TransportSettingsDto {
  const saved = world.transportSettings.get(instituteId)
  return saved ? without(saved, 'id') : DEFAULTS
}

export function transportSettings(api: Api) {
  api.get('/transport/settings', (call) => settingsOf(call.world, call.institute()))

  api.put('/transport/settings', (call) => {
    const instituteId = call.institute()
    const change = call.change({
      defaultNotificationRadiusM: radius,
      defaultPickupBufferMins: whole(),
      workingDays: list(whole({ max: 6 })),
      notificationsEnabled: flag,
      rememberEnabled: flag,
      defaultPickupTime: clock,
      schoolLocationLabel: nullable(text({ min: 0, max: 300 })),
      schoolLatitude: nullable(latitude),
      schoolLongitude: nullable(longitude),
      schoolNotificationRadiusM: radius,
    })
    // The order matters: the request overrides the current settings. A first PUT with only
    // `defaultPickupBufferMins: 10` saves that 10 and the other nine defaults. From then on, the
    // institute no longer follows changes to `DEFAULTS`.
    call.world.transportSettings.save({ id: instituteId, ...settingsOf(call.world, instituteId), ...change })
    return settingsOf(call.world, instituteId)
  })
}
