import { useNavigate } from '@tanstack/react-router'
import { Search, X } from 'lucide-react'
import { type KeyboardEvent, useDeferredValue, useLayoutEffect, useMemo, useRef, useState } from 'react'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import type { PagePath } from '../../core/pages/adminPages.ts'
import type { NavSection } from '../../core/pages/navigation.ts'
import { useStudentsListQuery } from '../../data/people/students.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { IconButton } from '../../shell/kit/IconButton.tsx'
import { ModalPanel } from '../../shell/kit/panels/ModalPanel.tsx'
import { Spinner } from '../../shell/kit/Spinner.tsx'
import { usePhone } from '../../shell/kit/useMediaQuery.ts'
import { buildSearchPageItems, quickLinks, type SearchItem, switchedOffItems } from './items.ts'
import { matchGroups, mayBeMisspelled } from './match.ts'
import { ResultList } from './ResultList.tsx'
import { usePeople } from './usePeople.ts'

const STEPS: Record<string, number> = { ArrowDown: 1, ArrowUp: -1 }

interface GlobalSearchDialogProps {
  /** The menu as this user sees it. The search finds only these pages. */
  sections: readonly NavSection[]
  onClose: () => void
}

/** Searches people and pages of the active institute. */
function GlobalSearchDialog({ sections, onClose }: GlobalSearchDialogProps) {
  const navigate = useNavigate()
  const { activeInstituteId } = useInstituteContext()
  const mayOpen = (page: PagePath) => sections.some(({ items }) => items.some(({ to }) => to === page))
  const isPhone = usePhone()
  const field = useRef<HTMLInputElement>(null)
  const list = useRef<HTMLDivElement>(null)
  useLayoutEffect(() => field.current?.focus(), [])
  const [text, setText] = useState('')
  const { students, teachers, hasMore, loading, failed, retry } = usePeople({
    instituteId: activeInstituteId,
    hasStudents: mayOpen('/students'),
    hasTeachers: mayOpen('/teachers'),
    typed: text,
  })
  const [chosenId, setChosenId] = useState<string>()

  const maySwitchOn = activeInstituteId !== null && mayOpen('/modules')
  const groups = useMemo(
    () => [
      { heading: 'Quick links · Admin portal', items: quickLinks(sections) },
      { heading: 'Students · this institute', items: students },
      { heading: 'Teachers · this institute', items: teachers },
      { heading: 'Pages · Admin portal', items: activeInstituteId ? buildSearchPageItems(sections) : [] },
      { heading: 'Switched off · Admin portal', items: maySwitchOn ? switchedOffItems() : [] },
    ],
    [sections, students, teachers, activeInstituteId, maySwitchOn],
  )
  const matchedText = useDeferredValue(text)
  const matches = useMemo(() => matchGroups(groups, matchedText), [groups, matchedText])
  const items = useMemo(() => matches.flatMap((group) => group.items), [matches])
  const active = items.find((item) => item.id === chosenId) ?? items[0]

  const isEmpty = items.length === 0 && loading.length === 0 && failed.length === 0
  // The service finds only exact spellings. If nothing is found, load all students and search for similar names.
  const everybody = useStudentsListQuery(
    mayOpen('/students') ? activeInstituteId : null,
    {},
    isEmpty && mayBeMisspelled(text),
  )
  const isComparing = isEmpty && everybody.isLoading

  function choose({ to, studentId, search, hash }: SearchItem) {
    onClose()
    if (studentId) void navigate({ to: '/students/$id', params: { id: studentId } })
    else void navigate({ to, search, hash })
  }

  function loadAgain() {
    retry()
    // The retry button disappears, so move the focus back to the search field.
    field.current?.focus()
  }

  function onKeyDown(event: KeyboardEvent) {
    // During text composition, for example of Indian scripts, these keys select a suggestion of the input method.
    if (event.nativeEvent.isComposing) return
    const step = STEPS[event.key]
    if (step && active) {
      event.preventDefault()
      setChosenId(items[(items.indexOf(active) + step + items.length) % items.length]?.id)
    }
    if (event.key === 'Enter') {
      event.preventDefault()
      // The list on screen may still be that of the previous text, so search again.
      const meant = text === matchedText ? active : matchGroups(groups, text)[0]?.items[0]
      if (meant) choose(meant)
    }
  }

  return (
    <ModalPanel aria-label="Search" className="tv-layer__top" onClose={onClose}>
      <div className="tv-search">
        <div className="tv-search__field">
          <Search aria-hidden />
          <input
            ref={field}
            type="text"
            role="combobox"
            aria-label="Search"
            aria-expanded
            aria-controls="tv-search-results"
            aria-activedescendant={active?.id}
            autoComplete="off"
            spellCheck={false}
            placeholder={isPhone ? 'Search this institute…' : 'Search this institute (Admin portal only)…'}
            value={text}
            onChange={(event) => {
              setText(event.target.value)
              setChosenId(undefined)
              if (list.current) list.current.scrollTop = 0
            }}
            onKeyDown={onKeyDown}
          />
          <IconButton label="Close search" size="sm" onClick={onClose}>
            <X />
          </IconButton>
        </div>
        {isEmpty && !isComparing && <p className="tv-search__empty">No results in this institute.</p>}
        <ResultList
          groups={matches}
          active={active}
          listRef={list}
          onChoose={choose}
          onPoint={(item) => setChosenId(item.id)}
        />
        {/* Says that the results may be incomplete. */}
        <div role="status">
          {loading.length > 0 && (
            <p className="tv-search__note">
              <Spinner /> Loading {loading.join(' and ')}…
            </p>
          )}
          {isComparing && (
            <p className="tv-search__note">
              <Spinner /> Looking for similar names…
            </p>
          )}
          {hasMore && <p className="tv-search__note">There are more students. Keep typing to find them.</p>}
          {failed.length > 0 && (
            <p className="tv-search__note">
              Could not load {failed.join(' and ')}.
              <Button type="button" variant="outline" size="sm" onClick={loadAgain}>
                Try again
              </Button>
            </p>
          )}
        </div>
      </div>
    </ModalPanel>
  )
}

export { GlobalSearchDialog as component }
