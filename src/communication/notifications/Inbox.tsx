import { Bell, SearchX } from 'lucide-react'
import { useCallback, useState } from 'react'
import { type AppNotification, useNotificationsListQuery } from '../../data/notifications/notifications.ts'
import { useMarkRead } from '../../data/notifications/useMarkRead.ts'
import { VirtualizedDirectoryList } from '../../shell/directory/VirtualizedDirectoryList.tsx'
import type { InstitutePageProps } from '../../shell/frame/institutePage.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { optionsOf } from '../../shell/kit/fields/optionsOf.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { PageToolbar } from '../../shell/kit/filters/PageToolbar.tsx'
import { ListPanel } from '../../shell/kit/lists/ListPanel.tsx'
import { ListSkeleton } from '../../shell/kit/lists/ListSkeleton.tsx'
import { useListRows } from '../../shell/kit/lists/listRows.ts'
import { usePhone } from '../../shell/kit/useMediaQuery.ts'
import { AddressSearchInput } from '../../shell/search/AddressSearchInput.tsx'
import { InboxRow } from './InboxRow.tsx'
import {
  filterAdminNotifications,
  INBOX_CATEGORY_OPTIONS,
  INBOX_DATE_OPTIONS,
  type InboxFilters,
} from './inboxFilters.ts'
import { NotificationDialog } from './NotificationDialog.tsx'

export function Inbox({ instituteId, filters, setFilters }: InstitutePageProps<keyof InboxFilters>) {
  const { q, date, category } = filters
  const query = useNotificationsListQuery(instituteId)
  const all = query.data?.items ?? []
  const shown = useListRows(
    query,
    useCallback((items) => filterAdminNotifications(items, { q, date, category }), [q, date, category]),
  )
  const markRead = useMarkRead(instituteId)
  const [opened, setOpened] = useState<AppNotification | null>(null)
  const isPhone = usePhone()

  const renderRow = useCallback(
    (item: AppNotification) => (
      <InboxRow
        item={item}
        onOpen={() => {
          setOpened(item)
          void markRead(item)
        }}
      />
    ),
    [markRead],
  )

  return (
    <Card className="tv-inbox">
      <PageToolbar>
        <AddressSearchInput placeholder="Search…" value={q} onSearch={(text) => setFilters({ q: text })} />
        <Select
          className="tv-w-sm"
          aria-label="Date range"
          value={date}
          onChange={({ target }) => setFilters({ date: target.value })}
        >
          {optionsOf(INBOX_DATE_OPTIONS)}
        </Select>
        <Select
          className="tv-w-md"
          aria-label="Category"
          value={category}
          onChange={({ target }) => setFilters({ category: target.value })}
        >
          {optionsOf(INBOX_CATEGORY_OPTIONS)}
        </Select>
      </PageToolbar>
      <ListPanel
        list={shown}
        things="notifications"
        skeleton={<ListSkeleton label="Loading notifications…" rowHeight={64} cardHeight={104} />}
        empty={
          all.length > 0
            ? { icon: <SearchX />, title: 'No matches', hint: 'Try another category, date range, or search.' }
            : { icon: <Bell />, title: 'No notifications', hint: 'New ops alerts will appear here.' }
        }
      >
        {(rows) => (
          <VirtualizedDirectoryList
            // Remount when the filters change, to start at the first row again.
            key={`${date} ${category} ${q}`}
            label="Notifications"
            items={rows}
            getKey={({ id }) => id}
            estimateRowHeight={isPhone ? 104 : 64}
            renderRow={renderRow}
          />
        )}
      </ListPanel>
      {opened && (
        <NotificationDialog
          // Use the current version, but keep the dialog open if another tab deletes the notification.
          item={all.find(({ id }) => id === opened.id) ?? opened}
          mayWrite={instituteId !== null}
          markRead={markRead}
          onClose={() => setOpened(null)}
        />
      )}
    </Card>
  )
}
