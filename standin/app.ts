import { Hono } from 'hono'
import { compress } from 'hono/compress'
import { cors } from 'hono/cors'
import { academics } from './academics.ts'
import { administration } from './administration.ts'
import { admissionsPortal } from './admissions/portals.ts'
import { admissions } from './admissions.ts'
import { assessment } from './assessment.ts'
import { attendance } from './attendance.ts'
import { ChangeFeed } from './changeFeed.ts'
import { communication } from './communication.ts'
import { dashboards } from './dashboards.ts'
import { sampleTemplates } from './designs/catalogue.ts'
import { Controls } from './dev.ts'
import { documents } from './documents.ts'
import { fees } from './fees.ts'
import { firstWorld } from './firstData/world.ts'
import { hostedSignIn } from './identity/hosted.ts'
import { identity } from './identity.ts'
import { Api, type Service } from './kit/api.ts'
import { files } from './kit/files.ts'
import { failureAnswer, notFound } from './kit/refusal.ts'
import { hashSecret } from './kit/secrets.ts'
import { Sessions } from './kit/sessions.ts'
import { people } from './people.ts'
import { driverApp } from './transport/driverApp.ts'
import { transport } from './transport.ts'

interface StandinOptions {
  /** Password and PIN of all initial accounts. */
  password: string
  pin: string
  /** Signs the session tokens. With the same key, users stay signed in after a restart. */
  signingKey?: string
  /** Creates the initial data, at the start and at each reset. */
  makeWorld?: typeof firstWorld
}

/** Both services of the platform in one: `fetch` answers their requests, in any server, test or page. */
export function createStandin({
  password,
  pin,
  signingKey = crypto.randomUUID(),
  makeWorld = firstWorld,
}: StandinOptions) {
  const secrets = { password: hashSecret(password), pin: hashSecret(pin) }
  const service: Service = { world: makeWorld(secrets), sessions: new Sessions(signingKey) }
  const changeFeed = new ChangeFeed(service)
  const controls = new Controls()
  const app = new Hono()

  // Allow requests from any origin, because the application may run on another one than the stand-in. Only the `/dev`
  // controls stay limited to the same origin.
  const fromAnywhere = cors({
    origin: '*',
    allowMethods: ['GET', 'POST', 'PUT', 'PATCH', 'DELETE', 'OPTIONS'],
    exposeHeaders: ['Content-Disposition', 'x-supabase-api-version'],
  })
  app.use('/api/*', async (context, next) => {
    await next()
    // Wait for the whole response, because Node's compression ends the process when the browser leaves halfway.
    if (context.res.headers.has('content-encoding'))
      context.res = new Response(await context.res.arrayBuffer(), context.res)
  })
  // Compress the responses, because the registers of one day take 330 kB without compression.
  app.use('/api/*', compress())
  app.use('/api/*', fromAnywhere)
  app.use('/auth/*', fromAnywhere)
  app.onError(failureAnswer)
  app.notFound(() => failureAnswer(notFound('This address')))
  hostedSignIn(app, service)
  controls.routes(app, service, () => {
    service.world = makeWorld(secrets)
    changeFeed.watch()
  })
  driverApp(app, service)
  admissionsPortal(app, service)
  app.get('/dev/certificate-designs', async (context) => context.json({ data: await sampleTemplates() }))
  const api = new Api(app, service)
  identity(api)
  people(api)
  academics(api)
  attendance(api)
  assessment(api)
  fees(api)
  transport(api)
  communication(api)
  administration(api)
  documents(api)
  admissions(api)
  dashboards(api)
  files(api)

  const fetch = (request: Request) => controls.pass(request, async () => app.fetch(request))
  return { fetch, service, changeFeed }
}

export type Standin = ReturnType<typeof createStandin>
