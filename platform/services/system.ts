import { serveOpen } from '../services.ts'

serveOpen({
  'GET /query/system/appversionupdateinfo/latest-enable-info': () => ({ version: '2.7.43', upgradeUrl: '', description: '' }),
})
