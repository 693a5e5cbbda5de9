/** The build's settings: one brand, one kind, fixed when the app was built. */
export const settings: Readonly<Record<string, string>> = Object.freeze(__SETTINGS__)

export const brand = settings.VUE_APP_APP_NAME.toLowerCase()
export const isAppKind = settings.VERSION.toLowerCase() === 'app'

/** A setting that holds a JSON record, such as the table of application ids. */
export const settingRecord = <T>(key: string): Record<string, T> => JSON.parse(settings[key] || '{}')
