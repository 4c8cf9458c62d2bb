import { useQueryClient } from '@tanstack/react-query'
import { Check } from 'lucide-react'
import { useEffect, useState } from 'react'
import { given } from '../../core/api/changes.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useAuth } from '../../core/auth/AuthProvider.tsx'
import { nameInitials } from '../../core/auth/identity.ts'
import type { AuthUser } from '../../core/auth/session.ts'
import { patchAuthenticatedUser } from '../../core/auth/signedInUser.ts'
import { fullMoment } from '../../core/format/dateFormat.ts'
import { withUsualDigits } from '../../core/format/digits.ts'
import { visibleEmail } from '../../core/format/email.ts'
import { textOrNull } from '../../core/format/textOrNull.ts'
import { wordLabel } from '../../core/format/words.ts'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { resultOfQuery } from '../../core/query/result.ts'
import {
  profileQuery,
  type UserProfileDto,
  updateProfile,
  useProfileQuery,
} from '../../data/administration/profiles.ts'
import { CardForm } from '../../shell/form/CardForm.tsx'
import { useForm } from '../../shell/form/useForm.ts'
import { Avatar } from '../../shell/kit/Avatar.tsx'
import { AvatarFallback } from '../../shell/kit/AvatarFallback.tsx'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import { ListSkeleton } from '../../shell/kit/lists/ListSkeleton.tsx'
import { RecordState } from '../../shell/kit/RecordState.tsx'
import { SettingRow } from '../SettingRow.tsx'

const TEXTS = {
  loading: 'Loading profile…',
  error: 'Failed to load profile',
  forbidden: 'This profile belongs to someone else.',
  empty: '',
  needsInstitute: '',
}

const SAVED_MS = 2500

export function ProfileTab() {
  const { user } = useAuth()
  const { activeInstituteId } = useInstituteContext()
  const query = useProfileQuery(activeInstituteId, user?.id)
  const result = resultOfQuery(query)
  return (
    <div className="tv-split">
      {user && result.status === 'ready' ? (
        <ProfileForm user={user} profile={result.profile} instituteId={activeInstituteId} />
      ) : (
        <RecordState
          record={{ ...result, refetch: query.refetch }}
          texts={TEXTS}
          skeleton={<ListSkeleton label={TEXTS.loading} rows={6} />}
        />
      )}
      <Card>
        <CardHeader title="Account" hint="Session details for the signed-in user" />
        <CardBody>
          <SettingRow label="Institute">{user?.instituteName || '—'}</SettingRow>
          <SettingRow label="Last login">
            {user?.lastLoginAt ? fullMoment(user.lastLoginAt) : 'This session'}
          </SettingRow>
        </CardBody>
      </Card>
    </div>
  )
}

interface ProfileFormProps {
  user: AuthUser
  profile: UserProfileDto
  instituteId: Uuid | null
}

function ProfileForm({ user, profile, instituteId }: ProfileFormProps) {
  const cache = useQueryClient()
  const [isSaved, setIsSaved] = useState(false)
  const form = useForm({
    record: { displayName: profile.displayName, phone: profile.phone ?? '' },
    rules: ({ displayName }) => ({ displayName: !displayName.trim() && 'Full name is required' }),
    send: async ({ displayName, phone }, values) => {
      const saved = await updateProfile(user.id, {
        displayName: displayName?.trim(),
        phone: given(phone, (text) => textOrNull(withUsualDigits(text))),
      })
      const name = saved.displayName || values.displayName.trim()
      const known = { ...profile, ...saved, displayName: name, email: saved.email ?? profile.email }
      const { queryKey } = profileQuery(instituteId, user.id)
      cache.setQueryData(queryKey, { status: 'ready', profile: known, errorMessage: null })
      // Also updates the name shown in the header and after the next start.
      patchAuthenticatedUser({ ...user, name, initials: nameInitials(name), phone: saved.phone ?? undefined })
      setIsSaved(true)
    },
    changes: ['accounts', 'permissions'],
    done: 'Profile saved',
    failed: 'Failed to save profile',
  })
  const { values, errors, field, busy } = form
  useEffect(() => {
    // The button shows "Saving…" until the profile has been read again.
    if (!isSaved || busy) return
    const timer = setTimeout(() => setIsSaved(false), SAVED_MS)
    return () => clearTimeout(timer)
  }, [isSaved, busy])
  const title = wordLabel(user.title) || '—'

  return (
    <CardForm
      form={form}
      title="Logged-in profile"
      hint="Your profile · email cannot be changed here"
      action={<Badge>Live data</Badge>}
      submitLabel={
        busy ? (
          'Saving…'
        ) : isSaved ? (
          <>
            <Check aria-hidden="true" /> Saved
          </>
        ) : (
          'Save changes'
        )
      }
    >
      <div className="tv-row">
        <Avatar>
          <AvatarFallback>{user.initials}</AvatarFallback>
        </Avatar>
        <div>
          <p className="tv-strong">{values.displayName.trim() || '—'}</p>
          <p className="tv-muted tv-text-small">
            {title} · {user.instituteName || '—'}
          </p>
        </div>
      </div>
      <div>
        <SettingRow isField label="Full name" hint="Maps to display_name" error={errors.displayName}>
          <TextInput autoComplete="name" {...field('displayName')} />
        </SettingRow>
        <SettingRow label="Title / Designation" hint="From institute membership roles">
          {title}
        </SettingRow>
        <SettingRow label="Email address" hint="Login identity · not editable here">
          {visibleEmail(profile.email ?? user.email) ?? '—'}
        </SettingRow>
        <SettingRow isField label="Phone number" error={errors.phone}>
          <TextInput type="tel" autoComplete="tel" {...field('phone')} />
        </SettingRow>
        <SettingRow label="Role">
          <div>
            <Badge tone="info">{user.role.replaceAll('_', ' ')}</Badge>
          </div>
        </SettingRow>
      </div>
    </CardForm>
  )
}
