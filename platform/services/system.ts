import { serve, serveOpen, text } from '../services.ts'
import { stateNow } from '../world/state.ts'

/** How long a tourist's app may keep an answer, by path: milliseconds. */
const agings: Record<string, number> = {
  '/query/content/homepage-storey': 10 * 60_000,
  '/query/content/advertisement/list': 10 * 60_000,
  '/query/content/navigation/list': 10 * 60_000,
  '/query/basics/areas/list': 24 * 3600_000,
  '/query/system/config/darkly': 60_000,
}

/** What a mall shows beyond the usual: "10000" the maker and limits in place of retail prices and earnings. */
const displayCodes: Record<string, string[]> = { dorv: ['10000'] }

serveOpen({
  'GET /query/system/config/dispose-by-code': ({ query }) => stateNow().config[text(query.code)] ?? null,
  'GET /query/system/clientversion': () => stateNow().client,
  'GET /query/system/appversionupdateinfo/latest-enable-info': () => stateNow().app,
  'GET /query/system/config/darkly': () => stateNow().grey,

  'GET /query/system/cache-aging-config/code-infos': () =>
    Object.keys(agings).map((apiUrl, index) => ({ code: `AGING_${index + 1}`, apiUrl })),
  'GET /query/system/cache-aging-config/info': ({ query }) => {
    const duration = agings[text(query.apiUrl)]
    return duration ? { duration, refreshFrequency: 1 } : null
  },
})

serve({
  'GET /query/system/config/get-field-display-config': ({ query }) =>
    (displayCodes[text(query.divisionId)] ?? []).map((code) => ({ code, name: '展示厂家与限购' })),
  'GET /query/system/config/liveurl': () => '/partner/live?room=1001',
})
