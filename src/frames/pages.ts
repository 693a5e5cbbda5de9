/** The app's pages that run in web views of their own; `openFrame` and `openWindow` know them by these names. */
export const standalonePages = [
  'add_frm',
  'fnscanner_frm',
  'kavShop',
  'pdf',
  'update',
  'privacypolicy',
  'userpolicy',
  'agreements/PrivacyPolicy',
  'agreements/UserAgreement',
  'agreements/TzuUserAgreement',
] as const
