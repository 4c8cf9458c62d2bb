import type { Hono } from 'hono'
import type { Api, Service } from '../kit/api.ts'
import { oneOf, readBody, text } from '../kit/body.ts'
import { notFound } from '../kit/refusal.ts'
import { newGrant } from '../kit/secrets.ts'

/** Issues a code for signing in to a portal. It is not stored, because the stand-in's portals do not redeem it. */
export function handoff(api: Api) {
  api.post('/auth/handoff/issue', (call) => {
    call.bodyInstitute(true)
    call.body({
      app: oneOf('admissions', 'careers'),
      accessToken: text(),
      refreshToken: text(),
      instituteId: text(),
      instituteName: text(),
      name: text(),
      phone: text({ min: 0 }),
      destination: oneOf('institute', 'applications', 'recruiter', 'applicants', 'jobs'),
    })
    return { code: newGrant() }
  })
}

/** Development control that changes an application's status, as the office does in the admissions portal. */
export function admissionsPortal(app: Hono, service: Service) {
  app.post('/dev/admissions/applications/:id', async (context) => {
    const { admissionApplications } = service.world
    const application = admissionApplications.get(context.req.param('id'))
    if (!application) throw notFound(admissionApplications.label)
    const status = oneOf('submitted', 'review', 'verification', 'parent_confirmation', 'waitlisted', 'approved')
    const change = readBody(await context.req.json(), { status }, { owns: () => false })
    return context.json({ data: admissionApplications.change(application.id, change) })
  })
}
