import { VantResolver } from '@vant/auto-import-resolver'
import vue from '@vitejs/plugin-vue'
import { existsSync, readdirSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import pxToRem from 'postcss-pxtorem'
import components from 'unplugin-vue-components/vite'
import { defineConfig, type Plugin } from 'vite'
import { templates } from './scripts/templateLines.ts'
import { buildSettings, exampleHosts, type Brand, type Kind } from './build.settings.ts'
import { standalonePages } from './src/frames/pages.ts'

const here = (path: string) => fileURLToPath(new URL(path, import.meta.url))

/** The kit's components are tags everywhere: one folder a component, named as its tag. */
const kitResolver = (name: string) => {
  const file = here(`src/kit/${name}/${name}.vue`)
  return existsSync(file) ? { from: file, name: 'default' } : undefined
}

/** In a stand-in build the app kind gets its phone from the page itself, before anything else runs. */
const standInPhone = (): Plugin => ({
  name: 'stand-in-phone',
  transformIndexHtml: {
    order: 'pre',
    handler: (_page, { path }) =>
      path === '/index.html'
        ? [{ tag: 'script', attrs: { type: 'module', src: '/platform/phone/index.ts' }, injectTo: 'head-prepend' }]
        : [],
  },
})

export interface BuildOptions {
  brand: Brand
  kind: Kind
  standIn: boolean
  outDir: string
}

/**
 * A new release is recognised by its version file, which every build brings along; its pages say when they were built.
 */
const versionFile = (version: string): Plugin => ({
  name: 'version-file',
  apply: 'build',
  generateBundle() {
    this.emitFile({ type: 'asset', fileName: 'modulefederation/version.json', source: JSON.stringify({ version }) })
  },
  transformIndexHtml: () => [{ tag: 'meta', attrs: { name: '构建时间', content: version }, injectTo: 'head' }],
})

/** Whoever releases the app hears of it now, not from its users. */
const hostCheck = (settings: Record<string, string>): Plugin => ({
  name: 'hosts',
  apply: 'build',
  buildEnd() {
    const missing = exampleHosts(settings)
    if (missing.includes('VUE_APP_URL')) this.warn('This release reaches no platform: VUE_APP_URL names no real host.')
    if (missing.length) this.warn(`Only examples, see settings/common.env: ${missing.join(', ')}`)
  },
})

const ofTheApp = (id: string) => !id.includes('src/frames')

const screenCount = readdirSync(here('src/screens'), { recursive: true }).filter((file) =>
  /(\w+)[\\/]\1\.vue$/.test(String(file)),
).length

/**
 * Screens share hundreds of small modules, and each file costs a phone as much as ten kilobytes. So
 * the start is one file, and what every tenth screen uses is another; pages of their own need neither.
 */
const fewFiles = [
  {
    name: 'phone',
    test: /src\/(core\/settings|shell\/(NativeBridge|page|safeArea)|kit\/styles\/tokens)|modulepreload-polyfill/,
    priority: 3,
  },
  { name: 'start', tags: ['$initial' as const], test: ofTheApp, priority: 2 },
  { name: 'common', minShareCount: Math.ceil(screenCount / 10), test: ofTheApp, priority: 1 },
]

export function appConfig({ brand, kind, standIn, outDir }: BuildOptions) {
  const settings = buildSettings(brand, kind, standIn)
  return defineConfig({
    root: here('.'),
    base: './',
    // Several development servers may run side by side.
    cacheDir: here(`node_modules/.vite-${kind.toLowerCase()}-${process.env.PORT ?? ''}`),
    // All at once, or the first use of a library reloads the page in development.
    optimizeDeps: {
      include: ['vant/es', 'vant/es/*/style/index'],
      entries: ['index.html', 'src/**/*.vue', 'platform/phone/**/*.ts'],
    },
    define: { __SETTINGS__: JSON.stringify(settings), __STANDIN__: JSON.stringify(standIn) },
    resolve: { alias: { '@': here('src') } },
    plugins: [
      vue(templates),
      components({ dts: false, dirs: [], resolvers: [VantResolver(), kitResolver] }),
      versionFile(settings.VUE_APP_BUILD_TIME),
      ...(standIn ? [] : [hostCheck(settings)]),
      ...(standIn && kind === 'APP' ? [standInPhone()] : []),
    ],
    css: {
      // The control kit is drawn for 375 px; in rem it grows with the phone like everything else.
      postcss: {
        plugins: [
          pxToRem({
            rootValue: 50,
            propList: ['*'],
            minPixelValue: 2,
            exclude: (file: string) => !file.includes('vant'),
          }),
        ],
      },
    },
    build: {
      outDir,
      emptyOutDir: true,
      target: 'es2020',
      reportCompressedSize: false,
      rollupOptions: {
        input: {
          index: here('index.html'),
          ...(kind === 'APP' &&
            Object.fromEntries(standalonePages.map((page) => [page, here(`src/frames/${page}.html`)]))),
        },
        output: { codeSplitting: { groups: fewFiles } },
        // The kit's tags are also reached by name, and how long a build takes is no fault.
        checks: { ineffectiveDynamicImport: false, pluginTimings: false },
      },
    },
  })
}

const { BRAND = 'muv', KIND = 'APP', STANDIN, OUT_DIR = 'dist' } = process.env
export default appConfig({ brand: BRAND as Brand, kind: KIND as Kind, standIn: !!STANDIN, outDir: OUT_DIR })
