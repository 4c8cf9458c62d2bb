import type { Api } from '../kit/api.ts'
import { nullable, oneOf, text, whole } from '../kit/body.ts'

/** Checks feedback on the product but does not store it, because no page of the application shows it. */
export function productFeedback(api: Api) {
  api.post('/product-feedback', (call) => {
    call.bodyInstitute(true)
    call.body({
      source: oneOf('admin'),
      kind: oneOf('bug', 'feature', 'experience'),
      rating: whole({ min: 1, max: 5 }),
      message: text({ min: 12, max: 1000 }),
      screenshotFileName: nullable(text({ min: 0 })),
    })
  })
}
