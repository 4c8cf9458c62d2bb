import { Circle, CircleCheck } from 'lucide-react'
import { PASSWORD_RULES, passwordStrengthLabel, passwordStrengthScore, passwordStrengthTone } from '../passwordRules.ts'

export function PasswordStrength({ password, showRules = true }: { password: string; showRules?: boolean }) {
  if (!password) return null
  const score = passwordStrengthScore(password)
  return (
    <div className={`tv-strength tv-strength--${passwordStrengthTone(score)}`}>
      <div className="tv-strength__meter">
        {PASSWORD_RULES.map(({ label }, index) => (
          <span key={label} className={`tv-strength__bar ${index < score ? 'tv-strength__bar--filled' : ''}`} />
        ))}
        <span role="status" className="tv-strength__label">
          <span className="tv-visually-hidden">Password strength: </span>
          {passwordStrengthLabel(score)}
        </span>
      </div>
      {showRules && (
        <ul className="tv-strength__rules">
          {PASSWORD_RULES.map(({ label, isMet }) => {
            const met = isMet(password)
            return (
              <li key={label} className={`tv-strength__rule ${met ? 'tv-strength__rule--met' : ''}`}>
                {met ? <CircleCheck aria-label="Met:" /> : <Circle aria-label="Not yet:" />}
                {label}
              </li>
            )
          })}
        </ul>
      )}
    </div>
  )
}
