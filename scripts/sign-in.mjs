import { loadEnv } from 'vite'

export const settings = loadEnv('standin', process.cwd(), '')

/** Signs a browser page in as an account of the stand-in, without using the sign-in form. */
export async function signIn(page, account) {
  const email = account.includes('@') ? account : `${account}@neemgrove.example`
  const answer = await page.request.post('/auth/v1/token?grant_type=password', {
    headers: { apikey: settings.VITE_HOSTED_AUTH_KEY },
    data: { email, password: settings.STAND_IN_PASSWORD },
  })
  if (!answer.ok()) throw new Error(`${email} could not sign in: ${await answer.text()}`)
  const session = JSON.stringify(await answer.json())
  // Opens an image, because localStorage needs a page of this origin and the application must not start yet.
  await page.goto('/logo.svg')
  await page.evaluate((text) => localStorage.setItem('tavrin.admin.supabase.auth.v1', text), session)
}
