import type { Api } from '../kit/api.ts'
import { oneOf, text } from '../kit/body.ts'
import { invalid } from '../kit/refusal.ts'

/** Stores the devices that are registered for push messages, but sends no messages to them. */
export function pushDevices(api: Api) {
  api.post('/notifications/device-tokens', (call) => {
    const body = call.body({ app: oneOf('admin'), platform: oneOf('web', 'ios', 'android'), token: text() })
    const { token: id, ...device } = body
    call.world.pushDevices.save({ id, userId: call.caller.id, ...device })
  })

  api.delete('/notifications/device-tokens', (call) => {
    const app = call.query('app')
    if (!app) throw invalid({ app: 'is missing' })
    for (const { id } of call.world.pushDevices.where({ userId: call.caller.id, app }))
      call.world.pushDevices.delete(id)
  })
}
