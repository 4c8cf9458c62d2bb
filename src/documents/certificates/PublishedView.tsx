import { useCallback, useMemo, useState } from 'react'
import { formatShortDate } from '../../core/format/dates.ts'
import { searchFor } from '../../core/format/searchText.ts'
import { isListKnown } from '../../core/listState.ts'
import { useMemberNames } from '../../data/administration/useMemberNames.ts'
import {
  type IssuedCertificateListItem,
  type LedgerCertificateDto,
  useIssuedCertificatesQuery,
} from '../../data/documents/certificates.ts'
import { institutePage } from '../../shell/frame/institutePage.tsx'
import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { optionsOf } from '../../shell/kit/fields/optionsOf.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { PageToolbar } from '../../shell/kit/filters/PageToolbar.tsx'
import { CellLines } from '../../shell/kit/lists/CellLines.tsx'
import { DataList } from '../../shell/kit/lists/DataList.tsx'
import type { DataColumn } from '../../shell/kit/lists/DataTable.tsx'
import { ListPanel } from '../../shell/kit/lists/ListPanel.tsx'
import { useListRows } from '../../shell/kit/lists/listRows.ts'
import { PageStack } from '../../shell/kit/PageStack.tsx'
import { StatusBadge, type StatusBadges } from '../../shell/kit/StatusBadge.tsx'
import { usePhone } from '../../shell/kit/useMediaQuery.ts'
import { PageLink } from '../../shell/links/PageLink.tsx'
import { AddressSearchInput } from '../../shell/search/AddressSearchInput.tsx'
import { WriteButton } from '../../shell/writes/WriteButton.tsx'
import { ShownTemplate } from '../ShownTemplate.tsx'
import { templateOptions } from '../templateOptions.ts'
import { ISSUED_TEXTS } from './certificateTexts.ts'
import { RevokeDialog } from './RevokeDialog.tsx'
import { useCertificateTemplates } from './useCertificateTemplates.ts'
import { VerificationCard } from './VerificationCard.tsx'
import './certificates.css'

const STATUS_BADGES: StatusBadges<LedgerCertificateDto['status']> = {
  issued: { label: 'issued', tone: 'success' },
  superseded: { label: 'superseded', tone: 'warning' },
  revoked: { label: 'revoked', tone: 'danger' },
}

/** Lets text use two lines, because ten columns leave little width. */
const TwoLines = ({ text }: { text: string }) => (
  <span className="tv-cert-history__text" title={text}>
    {text}
  </span>
)

const columns: DataColumn<IssuedCertificateListItem>[] = [
  {
    head: 'Student',
    cell: ({ studentId, studentName, admissionNumber }) => (
      <CellLines more={[admissionNumber ?? '']}>
        {studentId ? (
          <PageLink to="/students/$id" params={{ id: studentId }}>
            {studentName}
          </PageLink>
        ) : (
          studentName
        )}
      </CellLines>
    ),
    least: 8,
    phone: 'title',
  },
  { head: 'Category', cell: ({ categoryName }) => <TwoLines text={categoryName} />, least: 5.5 },
  { head: 'Template', cell: ({ templateName }) => <TwoLines text={templateName} />, least: 6.25 },
  { head: 'Version', cell: ({ templateVersion }) => `v${templateVersion}`, mono: true, width: '3.9rem' },
  { head: 'Number', cell: ({ certificateNumber }) => certificateNumber, mono: true, width: '8rem', phone: 'plain' },
  { head: 'Issued', cell: ({ issuedAt }) => formatShortDate(issuedAt), width: '5.7rem' },
  { head: 'Issued by', cell: ({ issuedBy }) => <TwoLines text={issuedBy} />, width: '4.75rem' },
  { head: 'File', cell: ({ file }) => <TwoLines text={file} />, least: 6.25, phone: 'plain' },
  {
    head: 'Status',
    cell: ({ status }) => <StatusBadge badges={STATUS_BADGES} status={status} />,
    width: '6.4rem',
    phone: 'badge',
  },
]

const revokeColumn = (
  onRevoke: (certificate: IssuedCertificateListItem) => void,
): DataColumn<IssuedCertificateListItem> => ({
  head: 'Actions',
  buttons: true,
  cell: (certificate) =>
    certificate.status === 'issued' ? (
      <WriteButton
        size="sm"
        aria-label={`Revoke ${certificate.certificateNumber}`}
        onClick={() => onRevoke(certificate)}
      >
        Revoke
      </WriteButton>
    ) : (
      '—'
    ),
  width: '4.75rem',
})

export const component = institutePage({ q: '', templateId: 'all' }, function PublishedView(page) {
  const { instituteId, filters, setFilters, isFiltered } = page
  const names = useMemberNames(instituteId)
  const isPhone = usePhone()
  const [revoked, setRevoked] = useState<IssuedCertificateListItem | null>(null)
  const templates = templateOptions(useCertificateTemplates(instituteId).items)
  const { q, templateId: wantedId } = filters
  const chosen = templates.find(({ value }) => value === wantedId)
  const sought = useCallback(
    (certificates: IssuedCertificateListItem[]) => {
      const isFound = searchFor(q)
      return certificates
        .filter(
          ({ templateId, studentName, admissionNumber, templateName, certificateNumber, status }) =>
            (wantedId === 'all' || templateId === wantedId) &&
            isFound([studentName, admissionNumber, templateName, certificateNumber, status]),
        )
        .map((certificate) => ({ ...certificate, issuedBy: names.get(certificate.issuedByUserId ?? '') ?? 'Member' }))
    },
    [q, wantedId, names],
  )
  const list = useListRows(useIssuedCertificatesQuery(instituteId), sought)
  const shownColumns = useMemo(() => (instituteId ? [...columns, revokeColumn(setRevoked)] : columns), [instituteId])

  if (!isListKnown(list) && list.status !== 'loading') {
    return (
      <PageStack>
        <Card>
          <CardHeader title="Issued history" hint="Permanent records from the institute ledger" />
          <ListPanel list={list} things="issued certificates" texts={ISSUED_TEXTS} />
        </Card>
        <VerificationCard />
      </PageStack>
    )
  }
  return (
    <PageStack>
      <Card className="tv-cert-history">
        <CardHeader title="Published certificates" hint="Newest first · filter by template · revoke when permitted" />
        <PageToolbar>
          <AddressSearchInput
            placeholder="Search student, number, template…"
            value={q}
            onSearch={(text) => setFilters({ q: text })}
          />
          {templates.length > 0 && (
            <Select
              aria-label="Filter by template"
              className="tv-w-lg"
              value={wantedId}
              onChange={({ target }) => setFilters({ templateId: String(target.value) })}
            >
              <option value="all">All templates</option>
              {optionsOf(templates)}
            </Select>
          )}
          {wantedId !== 'all' && (
            <Button type="button" variant="ghost" onClick={() => setFilters({ templateId: 'all' })}>
              Clear filter
            </Button>
          )}
        </PageToolbar>
        {chosen && <ShownTemplate name={chosen.label} />}
        <DataList
          list={list}
          things="issued certificates"
          texts={ISSUED_TEXTS}
          columns={shownColumns}
          rowHeight={48}
          cardHeight={isPhone ? 196 : 140}
          empty={
            isFiltered
              ? { title: 'No matching records', hint: 'Try a different search.' }
              : { title: 'No certificates issued yet', hint: 'Issue a certificate above to create a history record.' }
          }
        />
      </Card>
      <VerificationCard />
      {revoked && <RevokeDialog certificate={revoked} onClose={() => setRevoked(null)} />}
    </PageStack>
  )
})
