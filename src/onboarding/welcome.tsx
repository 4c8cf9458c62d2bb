/*
 * Renders the public landing page, which explains how an institute gets access and what the app
 * offers, and leads to login or registration. The texts of the steps and features stand in two
 * constant arrays that the page maps to list items, so wording can be changed without touching the
 * markup. The page has no state and loads no data. Its only actions are links, offered both in the
 * header and below the features.
 */
import {
  ArrowRight,
  BookOpenText,
  CalendarCheck,
  IndianRupee,
  KeyRound,
  type LucideIcon,
  Megaphone,
  Users,
} from 'lucide-react'
import { TavrinAdminLogo } from '../shell/brand/TavrinAdminLogo.tsx'
import { ButtonLink } from '../shell/kit/ButtonLink.tsx'
import './welcome.css'

/**
 * The order here is the order on the page. `number` is both the visible mark and the React key,
 * and it is written by hand, so it has to stay unique and be adjusted when a step is inserted or
 * moved.
 */
const WELCOME_STEPS = [
  {
    number: '1',
    title: 'Register the institute',
    body: 'Add school name, principal, and contact. No payment on this step.',
  },
  {
    number: '2',
    title: 'Wait for approval',
    body: 'Tavrin reviews the request. You get access when the institute is active.',
  },
  {
    number: '3',
    title: 'Login and run the school',
    body: 'Use the same email or mobile. Start with attendance, staff, and fees.',
  },
]

/**
 * `icon` holds the component itself and not an element, so the page decides how to render it.
 * `title` serves as the React key and must therefore differ between entries. The list is unordered
 * and unnumbered, so entries can be added or moved freely.
 */
const WELCOME_FEATURES: { icon: LucideIcon; title: string; body: string }[] = [
  {
    icon: CalendarCheck,
    title: 'Attendance',
    body: 'Mark student and staff attendance by class and date, then submit the register.',
  },
  {
    icon: BookOpenText,
    title: 'Diary & homework',
    body: 'Teachers log the day’s work. You see overdue diaries and class notes in one place.',
  },
  {
    icon: Users,
    title: 'People & classes',
    body: 'Students, teachers, sections, and roles — who belongs where, and who can do what.',
  },
  { icon: IndianRupee, title: 'Fees', body: 'Record payments, receipts, and dues without leaving Admin.' },
  {
    icon: Megaphone,
    title: 'Leave & notices',
    body: 'Approve leave, publish circulars, and keep the office and classrooms in sync.',
  },
  {
    icon: KeyRound,
    title: 'Secure access',
    body: 'Institute login with email or mobile, password, PIN, and OTP when needed.',
  },
]

/**
 * The features are destructured with `icon: Icon` because JSX takes a lowercase tag for an HTML
 * element, so `<icon />` would not render the component. Step marks and icons are hidden from
 * screen readers, since the ordered list conveys the position and the heading beside each icon
 * names the feature. The second section takes its accessible name from the heading with the id
 * `what-you-can-do`; change the id and `aria-labelledby` together.
 */
function WelcomePage() {
  return (
    <div className="tv-welcome">
      <header className="tv-welcome__header">
        <TavrinAdminLogo size="sm" />
        <nav aria-label="Account" className="tv-row">
          <ButtonLink to="/login" variant="outline">
            Login
          </ButtonLink>
          <ButtonLink to="/signup" variant="primary">
            Register
          </ButtonLink>
        </nav>
      </header>
      <main className="tv-welcome__body">
        <section>
          <TavrinAdminLogo size="hero" className="tv-welcome__logo" />
          <p className="tv-welcome__eyebrow">For principals &amp; office staff</p>
          <h1 className="tv-welcome__title">Run your institute from one admin desk</h1>
          <p className="tv-welcome__lead">
            Tavrin Admin is the office app: attendance, diary, people, fees, leave, and notices. Teachers and parents
            use Harbelle. You stay here.
          </p>
          <ol className="tv-welcome__steps">
            {WELCOME_STEPS.map(({ number, title, body }) => (
              <li key={number} className="tv-welcome__step">
                <span aria-hidden className="tv-welcome__mark">
                  {number}
                </span>
                <div>
                  <h2 className="tv-welcome__step-title">{title}</h2>
                  <p className="tv-muted">{body}</p>
                </div>
              </li>
            ))}
          </ol>
        </section>

        <section className="tv-welcome__card" aria-labelledby="what-you-can-do">
          <h2 id="what-you-can-do" className="tv-welcome__caption">
            What you can do
          </h2>
          <ul className="tv-welcome__features">
            {WELCOME_FEATURES.map(({ icon: Icon, title, body }) => (
              <li key={title} className="tv-welcome__feature">
                <span aria-hidden className="tv-welcome__icon">
                  <Icon />
                </span>
                <h3 className="tv-welcome__feature-title">{title}</h3>
                <p className="tv-welcome__feature-body">{body}</p>
              </li>
            ))}
          </ul>
          <div className="tv-welcome__actions">
            <ButtonLink to="/signup" variant="primary" size="lg">
              Register institute
              <ArrowRight aria-hidden />
            </ButtonLink>
            <ButtonLink to="/login" variant="outline" size="lg">
              Login
            </ButtonLink>
          </div>
          <p className="tv-welcome__note">Already approved? Login with the institute email or mobile.</p>
        </section>
      </main>
    </div>
  )
}

/**
 * Exported under the name of the route option with which TanStack Router takes the component to
 * render.
 */
export { WelcomePage as component }
