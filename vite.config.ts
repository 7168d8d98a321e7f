import { readdir, readFile, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { promisify } from 'node:util'
import { brotliCompress } from 'node:zlib'
import vue from '@vitejs/plugin-vue'
import { VantResolver } from '@vant/auto-import-resolver'
import Icons from 'unplugin-icons/vite'
import IconsResolver from 'unplugin-icons/resolver'
import Components from 'unplugin-vue-components/vite'
import { defineConfig, type Plugin } from 'vite'
import { settings } from './src/settings.ts'

/** The app's name stands in the settings only. */
const appName: Plugin = {
  name: 'app-name',
  transformIndexHtml: html => html.replace('%APP_NAME%', settings.appName),
}

/** What a phone keeps of the app on its home screen. */
const manifest = JSON.stringify({
  name: settings.appName,
  short_name: settings.appName,
  lang: 'zh-CN',
  start_url: '/',
  display: 'standalone',
  orientation: 'portrait',
  background_color: '#ffffff',
  theme_color: '#ffffff',
  icons: [192, 512].map(size => ({
    src: `/icon-${size}.png`,
    sizes: `${size}x${size}`,
    type: 'image/png',
    purpose: 'any maskable',
  })),
})
const homeScreen: Plugin = {
  name: 'home-screen',
  configureServer: server => void server.middlewares.use('/manifest.json', (_, response) => response.end(manifest)),
  generateBundle() {
    if (this.environment.name === 'client')
      this.emitFile({ type: 'asset', fileName: 'manifest.json', source: manifest })
  },
}

/** The guide's first picture, fetched by phones that haven't seen the guide while the app's code is on its way. */
const guidePicture: Plugin = {
  name: 'guide-picture',
  transformIndexHtml: () => [
    {
      tag: 'script',
      children: `localStorage.getItem('app.firststart') || (new Image().src = '${settings.webHost}/start/user/start1.png')`,
    },
  ],
}

/** Compresses once at the build what would otherwise be compressed at each request. */
const packed: Plugin = {
  name: 'packed',
  apply: (config, { command }) => command === 'build' && !config.build?.ssr,
  async writeBundle({ dir }) {
    const files = await readdir(dir!, { recursive: true, withFileTypes: true })
    await Promise.all(
      files
        .filter(file => file.isFile() && /\.(js|css|html|svg|json)$/.test(file.name))
        .map(async file => {
          const path = join(file.parentPath, file.name)
          await writeFile(path + '.br', await promisify(brotliCompress)(await readFile(path)))
        }),
    )
  },
}

/** While developing, the stand-in back end runs inside the development server and reloads with its files. */
const standIn: Plugin = {
  name: 'stand-in',
  apply: 'serve',
  configureServer(server) {
    const { moduleGraph } = server.environments.ssr
    // All of it anew: an endpoint that registers a second time is refused.
    server.watcher.on('change', file => moduleGraph.getModulesByFile(file)?.size && moduleGraph.invalidateAll())
    server.middlewares.use(async (request, response, next) => {
      try {
        const { backend, answers } = (await server.ssrLoadModule(
          '/backend/server.ts',
        )) as typeof import('./backend/server')
        if (!answers(request.url ?? '/')) return next()
        const app = await backend()
        await app.ready()
        app.routing(request, response)
      } catch (error) {
        next(error)
      }
    })
  },
}

export default defineConfig(({ isSsrBuild }) => ({
  plugins: [
    vue({ features: { optionsAPI: false } }),
    Components({
      dirs: [],
      dts: false,
      resolvers: [VantResolver(), IconsResolver({ prefix: 'i', enabledCollections: ['mingcute'] })],
    }),
    Icons({ compiler: 'vue3', scale: 1 }),
    appName,
    homeScreen,
    guidePicture,
    packed,
    standIn,
  ],
  resolve: { alias: { '@': join(import.meta.dirname, 'src') } },
  build: isSsrBuild
    ? { outDir: 'dist/backend', target: 'node20', copyPublicDir: false }
    : {
        outDir: 'dist/app',
        target: 'es2022',
        modulePreload: { polyfill: false },
        chunkSizeWarningLimit: 700,
        rolldownOptions: {
          output: {
            // On a slow line each file costs a round trip, so what is always needed together travels together.
            codeSplitting: {
              groups: [
                {
                  name: 'app',
                  test: /\/src\/(main|subjects\/places\/city|subjects\/ads\/api)\.ts$|\/pages\/(ad\/init|index\/start)\.vue|export-helper|\/icon\.svg/,
                  priority: 3,
                },
                { name: 'home', test: /\/pages\/index\/main\.vue$/, priority: 2 },
                { name: 'shops', test: /\/pages\/index\/parts\/ShopsTab\.vue$/, priority: 1 },
                { name: 'popups', test: /\/pages\/index\/parts\/(HomePopups|ServiceSearch)\.vue$/ },
                { name: 'posts', test: /\/subjects\/(topics\/TopicItem|posts\/PostWaiting)\.vue$/ },
                { name: 'shop', test: /\/pages\/shop\/shopdetail\.vue$/ },
              ],
            },
          },
        },
      },
  server: { host: true, port: Number(process.env.PORT ?? 5180) },
}))
