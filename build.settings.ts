import { readFileSync } from 'node:fs'
import { parseEnv } from 'node:util'

export type Brand = 'muv' | 'dorv' | 'tzu' | 'pyx' | 'rhq'
export type Kind = 'APP' | 'H5'

const read = (name: string) => parseEnv(readFileSync(new URL(`./settings/${name}.env`, import.meta.url), 'utf8'))

const stamp = (now: Date) =>
  new Date(now.getTime() - now.getTimezoneOffset() * 60_000).toISOString().slice(0, 19).replace('T', ' ')

/**
 * The settings that one build carries: what all brands share, the brand's own file over it, and
 * any variable of the environment that bears the name of a setting over both.
 */
export function buildSettings(brand: Brand, kind: Kind, standIn: boolean): Record<string, string> {
  const settings: Record<string, string> = {
    ...read('common'),
    ...read(brand),
    ...(standIn ? read('standin') : {}),
  } as Record<string, string>
  for (const key of Object.keys(settings)) settings[key] = process.env[key] ?? settings[key]
  return {
    ...settings,
    NODE_ENV: 'production',
    BASE_URL: '',
    buildmode: brand,
    BUILD_MODE: brand,
    VUE_APP_APP_NAME: brand,
    VERSION: kind,
    VUE_APP_BUILD_TIME: stamp(new Date()),
  }
}

const services = ['VUE_APP_URL', 'VUE_APP_CREDENTIAL_URL', 'VUE_APP_VIDEO_URL', 'VUE_APP_DORV_URL']

/** The settings whose hosts are still the examples of `common.env`, where nobody answers. */
export const exampleHosts = (settings: Record<string, string>) =>
  Object.keys(settings).filter(
    (key) =>
      /^https?:\/\/[^/]*\.example\b|^[^/]+\.example$/.test(settings[key]) &&
      !(settings.VUE_APP_SERVICE_ORIGIN && services.includes(key)),
  )
