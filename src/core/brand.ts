import { brand, isAppKind, settings } from './settings'

interface BrandRow {
  loginPage?: string
  appType: number
  clientType: number
  platform?: string
}

const brands: Record<string, BrandRow> = {
  muv: { appType: 3, clientType: 1, platform: 'Muvora' },
  dorv: { loginPage: 'DorvLogin', appType: 7, clientType: 8, platform: 'Dorvani' },
  tzu: { loginPage: 'Tzulogin', appType: 6, clientType: 6, platform: 'Tzuvela' },
  pyx: { loginPage: 'Pyxlogin', appType: 8, clientType: 10 },
  rhq: { appType: 1, clientType: 0, platform: 'Rhqanu' },
}
const own: BrandRow = brands[brand] ?? { appType: 3, clientType: 1 }

export const $isMuv = brand === 'muv' && isAppKind
export const $isDorv = brand === 'dorv'
export const $isTzu = brand === 'tzu'
export const $isPyx = brand === 'pyx'
export const $isRhq = brand === 'rhq'

export const loginPages = ['Login', 'DorvLogin', 'Tzulogin', 'Pyxlogin']
export const getLoginPageName = () => own.loginPage ?? 'Login'
/** Sent with the divisions and the sign-in. The update service counts its apps differently. */
export const getAppType = () => own.appType
export const getClientType = () => own.clientType
export const getBrandAppId = () => settings.VUE_APP_APP_ID
/** The brand's name at the tracking service and the sales-order site, and its own division where it has one. */
export const getBrandPlatform = () => ({
  name: own.platform ?? '',
  id: own.platform ? settings.VUE_APP_DIVISION_ID : '',
})
