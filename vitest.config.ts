import vue from '@vitejs/plugin-vue'
import { fileURLToPath } from 'node:url'
import { VantResolver } from '@vant/auto-import-resolver'
import components from 'unplugin-vue-components/vite'
import { existsSync } from 'node:fs'
import { defineConfig } from 'vitest/config'
import { templates } from './scripts/templateLines.ts'
import { buildSettings } from './build.settings.ts'

const here = (path: string) => fileURLToPath(new URL(path, import.meta.url))
const kitResolver = (name: string) => {
  const file = here(`src/kit/${name}/${name}.vue`)
  return existsSync(file) ? { from: file, name: 'default' } : undefined
}

export default defineConfig({
  define: { __SETTINGS__: JSON.stringify(buildSettings('muv', 'APP', true)), __STANDIN__: 'true' },
  resolve: { alias: { '@': here('src') } },
  plugins: [
    vue(templates),
    components({ dts: false, dirs: [], resolvers: [VantResolver({ importStyle: false }), kitResolver] }),
  ],
  test: {
    css: false,
    // Loading a file's modules counts for its first test, and takes long on a busy machine.
    testTimeout: 30_000,
    // Its modules import style sheets, which Node.js can't load by itself.
    server: { deps: { inline: ['vant'] } },
    projects: [
      {
        extends: true,
        // Each file has a page of its own, but not a whole process: that takes a quarter of the time.
        test: { name: 'app', include: ['src/**/*.test.ts'], environment: 'happy-dom', pool: 'vmThreads' },
      },
      { extends: true, test: { name: 'platform', include: ['platform/**/*.test.ts'] } },
    ],
  },
})
