import { randomUUID } from 'node:crypto'
import { serve } from '../services.ts'

/** What a store needs to be let in at the partners' own sites. */
serve({
  'GET /query/person/terminaltoken/terminal-jump-aes-encrypt': () => `/partner/granules?s=${randomUUID()}`,
  'GET /api/poct/set-customer-poct-token': () => randomUUID(),
  'GET /query/person/customerxsd/credit-info-sim': () => ({
    activateQuota: false,
    portalType: 1,
    creditAuditResult: 0,
  }),
})
