import { adminQueryClient } from '../core/query/client.ts'
import { type AdminPages, prefetchAdminPages } from '../core/query/useAdminPages.ts'
import { type AdminQuery, prefetchAdminQuery } from '../core/query/useAdminQuery.ts'

// Apart from the route table, which visitors load too: they need no query library.

export const startQuery = <Result>(query: AdminQuery<Result>) => prefetchAdminQuery(adminQueryClient(), query)
export const startPages = <Row>(pages: AdminPages<Row>) => prefetchAdminPages(adminQueryClient(), pages)
