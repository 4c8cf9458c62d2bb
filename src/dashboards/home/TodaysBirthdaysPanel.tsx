import { Cake, MessageCircle } from 'lucide-react'
import { useMemo } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useAuth } from '../../core/auth/AuthProvider.tsx'
import type { DateKey } from '../../core/format/dates.ts'
import { instituteProfileFromSettings } from '../../core/institute/profile.ts'
import { useInstituteProfileQuery } from '../../core/institute/profileQuery.ts'
import { loadRegisteredTenant } from '../../core/tenant/scope.ts'
import { useStudentsListQuery } from '../../data/people/students.ts'
import { useTeacherDirectoryQuery } from '../../data/people/teachers.ts'
import { PersonAvatar } from '../../people/PersonAvatar.tsx'
import { useShownInstitute } from '../../shell/institute/useShownInstitute.ts'
import { type BirthdayRow, buildBirthdayRows } from './birthdayRows.ts'
import { toWishPhone, useWished, type WishSignature } from './birthdayWishes.ts'
import { HomePanel } from './HomePanel.tsx'
import { useBirthdayWish } from './useBirthdayWish.ts'
import { useOpenPages } from './useOpenPages.ts'

function useSignature(instituteId: Uuid): WishSignature {
  const { data } = useInstituteProfileQuery(instituteId)
  const { user } = useAuth()
  const known = useShownInstitute()
  const profile = data?.institute && data.settings && instituteProfileFromSettings(data.institute, data.settings)
  return {
    instituteName: data?.institute?.name || known?.name || '',
    principalName: profile?.principal || loadRegisteredTenant()?.principalName || user?.name || '',
  }
}

export function TodaysBirthdaysPanel({ instituteId, today }: { instituteId: Uuid; today: DateKey }) {
  const openPages = useOpenPages()
  const students = useStudentsListQuery(instituteId, {}, openPages.has('/students'))
  const teachers = useTeacherDirectoryQuery(instituteId, openPages.has('/teachers'))
  const rows = useMemo(() => {
    const people = { students: students.data?.items ?? [], teachers: teachers.data ?? [] }
    return buildBirthdayRows(people, new Date(`${today}T12:00:00`))
  }, [students.data, teachers.data, today])
  const isWished = useWished(today)
  const { openingId, wish } = useBirthdayWish(today, useSignature(instituteId))

  const lists = [students, teachers].filter(({ isEnabled }) => isEnabled)
  if (lists.length === 0) return null
  const failed = lists.filter(({ data, isError }) => isError && data === undefined)
  const isLoading = rows.length === 0 && lists.some(({ isPending }) => isPending)
  const warning = students.isError ? 'Could not load student birthdays' : 'Could not load teacher birthdays'
  return (
    <HomePanel
      title="Today’s Birthdays"
      badge={rows.length}
      hint={isLoading ? 'Checking student and teacher birthdays…' : rows.length > 0 && 'Tap a name to wish on WhatsApp'}
      isLoading={isLoading}
      failure={failed.length === lists.length ? 'Could not load today’s birthdays' : failed.length === 1 && warning}
      onRetry={() => failed.forEach((list) => void list.refetch())}
      empty={rows.length === 0 && 'No one’s birthday today. Celebrate here when a student or teacher has a birthday.'}
    >
      <ul className="tv-home-rows tv-birthdays">
        {rows.map((row) => (
          <li key={row.id} className="tv-birthdays__row">
            <span className="tv-birthdays__face">
              <PersonAvatar
                kind={row.role === 'Student' ? 'student' : 'teacher'}
                personId={row.id}
                name={row.name}
                photoAssetPath={row.photoAssetPath}
              />
              <Cake aria-hidden="true" />
            </span>
            <button type="button" className="tv-home-row" disabled={openingId !== null} onClick={() => void wish(row)}>
              <span className="tv-visually-hidden">Wish </span>
              <span className={isWished(row.id) ? 'tv-home-row__title tv-muted' : 'tv-home-row__title'}>
                {row.name}
              </span>
              <span className="tv-home-row__detail">
                {[
                  row.detail,
                  row.role,
                  row.turningAge !== null && `Turning ${row.turningAge}`,
                  row.id === openingId ? 'Opening…' : isWished(row.id) ? 'Wished' : phoneNote(row),
                ]
                  .filter(Boolean)
                  .join(' · ')}
              </span>
              <span className="tv-visually-hidden">
                {isWished(row.id) ? ' again on WhatsApp' : ' happy birthday on WhatsApp'}
              </span>
              <MessageCircle aria-hidden="true" className="tv-home-row__end" />
            </button>
          </li>
        ))}
      </ul>
    </HomePanel>
  )
}

function phoneNote({ phone, role }: BirthdayRow) {
  if (toWishPhone(phone)) return null
  return role === 'Student' ? 'Parent phone' : 'Needs phone'
}
