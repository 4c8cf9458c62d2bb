/*
 * Shows the access roles of an institute and the people assigned to them, and opens the dialogs
 * that change both. One query delivers everything; its result is split into two lists that share
 * the same loading and error state, and figures, buttons and the assignee card wait until that
 * state is known. Changes are not made here: the cards, the list and the header buttons only set
 * the dialog state, and PermissionsDialog takes over from there. It receives the same setter, so
 * it can close itself or move on to another dialog.
 */
import { Plus, UserPlus } from 'lucide-react'
import { useCallback, useEffect, useMemo, useState } from 'react'
import { counted } from '../core/format/counted.ts'
import { isListKnown, unknownFigure } from '../core/listState.ts'
import { MODULE_LABELS } from '../core/pages/pageLabels.ts'
import { ACCESS_ROUTE_CATALOG, type AccessAssigneeRecord } from '../data/administration/accessRoles.ts'
import { type PermissionsAccess, usePermissionsAccessQuery } from '../data/administration/permissionsAccess.ts'
import { groupBy } from '../data/byId.ts'
import { AppShell } from '../shell/frame/AppShell.tsx'
import { institutePage } from '../shell/frame/institutePage.tsx'
import { Card } from '../shell/kit/Card.tsx'
import { CardHeader } from '../shell/kit/CardHeader.tsx'
import { KpiCard } from '../shell/kit/KpiCard.tsx'
import { KpiGrid } from '../shell/kit/KpiGrid.tsx'
import { CardsSkeleton } from '../shell/kit/lists/CardsSkeleton.tsx'
import { ListPanel } from '../shell/kit/lists/ListPanel.tsx'
import { useListRows } from '../shell/kit/lists/listRows.ts'
import { PageStack } from '../shell/kit/PageStack.tsx'
import { useToast } from '../shell/toast/useToast.ts'
import { WriteButton } from '../shell/writes/WriteButton.tsx'
import { AssigneeList } from './permissions/AssigneeList.tsx'
import { type OpenDialog, PermissionsDialog } from './permissions/PermissionsDialog.tsx'
import { RoleCards } from './permissions/RoleCards.tsx'
import './permissions/permissions.css'

/**
 * Stands in while the query has no data. Because it is one constant outside the component, its
 * arrays keep their identity between renders, so the memo below is not recalculated while loading.
 * Both failure flags are false, so waiting for data raises no error toast.
 */
const NOTHING: PermissionsAccess = {
  roles: [],
  assignees: [],
  teachers: [],
  staffAccounts: [],
  teachersCatalogFailed: false,
  staffCatalogFailed: false,
}

/**
 * The loading text is used twice, by the list panel and as the label of its skeleton.
 */
const TEXTS = {
  loading: 'Loading roles…',
  error: 'Failed to load access roles',
  needsInstitute: 'Choose an institute to manage custom roles and staff assignments.',
}

/**
 * The institute id may be missing, so the header buttons and the dialog both check it before they
 * render.
 */
export const component = institutePage({}, function PermissionsPage({ instituteId }) {
  // Null means that no dialog is open. A single state for all kinds means that two dialogs can
  // never be open together. An assignee dialog with a record edits that person; without one it
  // starts a new assignment.
  const [dialog, setDialog] = useState<OpenDialog | null>(null)
  const query = usePermissionsAccessQuery(instituteId)
  // The default applies only while data is undefined and is meant for reading fields without
  // checks. Whether the data has arrived is judged from the query itself, as in the next line.
  const { data: access = NOTHING } = query
  const part = <Row,>(items: Row[]) => ({ ...query, data: query.data && { status: 'ready' as const, items } })
  const roles = useListRows(part(access.roles))
  const assignees = useListRows(part(access.assignees))
  // Checking the roles is enough for both lists, since they are built from the same query and
  // become known together.
  const isKnown = isListKnown(roles)
  // Shows a placeholder instead of 0 as long as the lists are not known, so that nobody takes a
  // loading or failed page for an institute without roles.
  const figureOf = (items: unknown[]) => (isKnown ? items.length : unknownFigure(roles))
  // Counts the assignees of each role for the role cards. Three people with the role ids a, a and
  // b give 2 for a and 1 for b. A role that nobody holds has no entry in the map, so a reader of
  // it must expect undefined. The membership status plays no part here, so people who are not
  // active are counted too, unlike in the "Active users" figure.
  const userCounts = useMemo(
    () =>
      new Map([...groupBy(access.assignees, ({ accessRoleId }) => accessRoleId)].map(([id, all]) => [id, all.length])),
    [access.assignees],
  )
  // Keeps the same function between renders, so passing it to the list does not count as a changed
  // prop. The empty dependency list is correct because React never changes a state setter.
  const edit = useCallback((assignee: AccessAssigneeRecord) => setDialog({ kind: 'assignee', assignee }), [])

  const toast = useToast()
  // The flags are taken out as plain booleans so that the effect can depend on them instead of on
  // the whole object, which may be a new one after a refetch.
  const { teachersCatalogFailed, staffCatalogFailed } = access
  // The toast belongs in an effect because it must not be raised during rendering. It runs again
  // only when a flag or the toast function changes, so new data with the same flags does not
  // repeat the message.
  useEffect(() => {
    // One message covers both catalogs, even if both failed. The page goes on rendering its roles
    // and assignees, since a failed catalog does not put the query itself into an error state
    // here.
    if (teachersCatalogFailed || staffCatalogFailed) toast('Could not load all people for role assignment', 'error')
  }, [teachersCatalogFailed, staffCatalogFailed, toast])

  // The role list handles its own loading, error and empty states through ListPanel, while the
  // assignee card is left out until the data is known, so the page does not show two loading areas
  // for one query. The dialog is mounted only while its state is set, so closing it discards
  // whatever state it held and the next one starts afresh. The number of available modules comes
  // from a fixed catalog and therefore needs no placeholder.
  return (
    <AppShell
      eyebrow="Operations"
      title={MODULE_LABELS.roles}
      subtitle="Create institute roles, assign teachers/staff, and control Admin module access"
      actions={
        instituteId &&
        isKnown && (
          <>
            <WriteButton onClick={() => setDialog({ kind: 'assignee' })}>
              <UserPlus aria-hidden="true" /> Assign teacher / staff
            </WriteButton>
            <WriteButton variant="primary" onClick={() => setDialog({ kind: 'role' })}>
              <Plus aria-hidden="true" /> Create role
            </WriteButton>
          </>
        )
      }
    >
      <PageStack>
        <KpiGrid>
          <KpiCard label="Roles" value={figureOf(roles.items)} />
          <KpiCard label="Assigned users" value={figureOf(assignees.items)} />
          <KpiCard
            label="Active users"
            value={figureOf(assignees.items.filter(({ membershipStatus }) => membershipStatus === 'active'))}
          />
          <KpiCard label="Available modules" value={ACCESS_ROUTE_CATALOG.length} />
        </KpiGrid>
        <Card>
          <CardHeader
            title="Role module access"
            hint="Custom ACL (full / read / none) per Admin module. System roles are seeded and editable."
            action={
              isKnown && (
                <span className="tv-muted tv-text-small">
                  {counted(roles.countText, 'role')} · {counted(assignees.countText, 'assigned user')}
                </span>
              )
            }
          />
          <ListPanel
            list={roles}
            things="access roles"
            texts={TEXTS}
            empty={{ title: 'No roles yet.' }}
            skeleton={
              <CardsSkeleton label={TEXTS.loading} className="tv-grid tv-role-cards" height="11rem" count={6} />
            }
          >
            {(rows) => <RoleCards roles={rows} userCounts={userCounts} open={setDialog} />}
          </ListPanel>
        </Card>
        {isKnown && (
          <Card>
            <CardHeader
              title="Assigned teachers & staff"
              hint="Login: institute · identifier · (first OTP) · password · PIN"
            />
            <AssigneeList list={assignees} access={access} onEdit={edit} />
          </Card>
        )}
      </PageStack>
      {instituteId && dialog && (
        <PermissionsDialog instituteId={instituteId} access={access} dialog={dialog} open={setDialog} />
      )}
    </AppShell>
  )
})
