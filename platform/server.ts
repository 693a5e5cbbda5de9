/*
 * Runs the whole platform on one HTTP server. A request is tried in a fixed order: levers,
 * registered services, a JSON 404 for unknown service paths, then stored files, pictures and
 * partner pages, and last the app itself. Services return plain values or throw refusals, and both
 * are turned into one JSON envelope. Faults set for a phone can delay, replace or drop that
 * answer. The bare import of the world is there for what it does on loading.
 */
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http'
import { fileURLToPath } from 'node:url'
import sirv from 'sirv'
import type { Brand } from '../build.settings.ts'
import { pullLever } from './control.ts'
import { faultsFor } from './faults.ts'
import { partnerPage } from './partners/index.ts'
import { drawnPicture } from './pictures/index.ts'
import { Coded, findService, Page, Raw, Refusal, type Call, type Reply } from './services.ts'
import { storedObject } from './services/objectStore.ts'
import { sessionOf } from './world/sessions.ts'
import { stateNow } from './world/state.ts'
import './world/index.ts'

const here = (path: string) => fileURLToPath(new URL(path, import.meta.url))

type Next = (request: IncomingMessage, response: ServerResponse, next: () => void) => void

/**
 * Joining the chunks before decoding keeps a character whole whose bytes were split between two of
 * them.
 */
async function bytesOf(request: IncomingMessage) {
  const chunks: Buffer[] = []
  for await (const chunk of request) chunks.push(chunk as Buffer)
  return Buffer.concat(chunks)
}

/**
 * An empty body gives undefined, JSON is parsed, and anything else stays a buffer. The stream can
 * be read just once, so a request must pass through here or bytesOf a single time.
 */
async function bodyOf(request: IncomingMessage) {
  const raw = await bytesOf(request)
  if (!raw.length) return undefined
  if (!String(request.headers['content-type']).includes('json')) return raw
  try {
    return JSON.parse(raw.toString('utf8'))
  } catch {
    throw new Refusal('请求格式不正确', 400)
  }
}

/**
 * With nosniff, browsers keep to the declared type instead of guessing from the content. A maxAge
 * of 0 means no caching at all.
 */
function send(response: ServerResponse, status: number, type: string, body: string | Buffer, maxAge = 0) {
  response
    .writeHead(status, {
      'content-type': type,
      'cache-control': maxAge ? `max-age=${maxAge}` : 'no-store',
      'x-content-type-options': 'nosniff',
    })
    .end(body)
}
const sendJson = (response: ServerResponse, body: unknown, status = 200) =>
  send(response, status, 'application/json; charset=utf-8', JSON.stringify(body))

/**
 * Turns a service's outcome into the envelope. A bare array is counted by its length, while a Page
 * brings its own count: 10 entries out of 35 report 35. Missing data becomes null. A Refusal keeps
 * its own code and message; other errors are logged and answered with 60001 and no details.
 */
async function answer(run: () => unknown) {
  try {
    const result = await run()
    if (result instanceof Raw) return result.body
    if (result instanceof Coded) return { success: true, code: result.code, msg: '', data: result.data }
    const { data, count } =
      result instanceof Page ? result : { data: result, count: Array.isArray(result) ? result.length : undefined }
    return { success: true, code: 200, msg: '', data: data ?? null, count }
  } catch (problem) {
    if (problem instanceof Refusal)
      return { success: false, code: problem.code, msg: problem.message, data: problem.data }
    console.error(problem)
    return { success: false, code: 60001, msg: '', data: null }
  }
}

/**
 * Returns false if no service has this name, so the caller goes on; true means the request is
 * dealt with, even where the connection was cut.
 */
async function service(request: IncomingMessage, response: ServerResponse, url: URL) {
  const found = findService(request.method!, url.pathname)
  if (!found) return false
  const session = sessionOf(request.headers.authorization)
  // Sign-in requests carry no session, so their phone is looked up in the query, under either of
  // its two names.
  const fault = faultsFor(
    url.pathname,
    session?.phone || url.searchParams.get('phone') || url.searchParams.get('phonenumber') || '',
  )
  // Cut before the service runs, so nothing changes on the platform. With dropAnswer below, the
  // work is done and just the answer is lost.
  if (fault.kind === 'drop') {
    await fault.late
    request.socket.destroy()
    return true
  }

  const query: Call['query'] = {}
  for (const key of new Set(url.searchParams.keys())) {
    const values = url.searchParams.getAll(key)
    // A key given twice becomes a list: a=1&a=2 gives ['1', '2'], and a single one stays a text.
    query[key] = values.length > 1 ? values : values[0]
  }
  // The checks run inside answer so that their refusals get the envelope as well. An absent
  // session is told apart from one taken over, and a set refusal comes after both.
  const result = await answer(async () => {
    const body = await bodyOf(request)
    if (found.needsSession && !session) throw new Refusal('登录已过期', 401)
    if (found.needsSession && session?.takenOver) throw new Refusal('当前门店已在其他地方登录', 10005)
    if (fault.refuse) throw new Refusal(fault.refuse)
    return found.service({ query, body, headers: request.headers, session })
  })
  await fault.late
  if (fault.kind === 'dropAnswer') request.socket.destroy()
  else if (fault.kind === 'error') send(response, fault.status, 'text/html', '<h1>upstream error</h1>')
  else if (fault.kind === 'garbage') send(response, 200, 'text/html', '<html>busy</html>')
  else if (Buffer.isBuffer(result)) send(response, 200, 'application/octet-stream', result)
  else sendJson(response, result)
  return true
}

/** What the platform answers beside its services and the app. */
async function other(request: IncomingMessage, url: URL, dev: boolean): Promise<Reply | undefined> {
  const { method, headers } = request
  if (url.pathname.startsWith('/storage/'))
    return storedObject(method!, url, headers, method === 'PUT' ? await bytesOf(request) : undefined)
  if (url.pathname.startsWith('/pictures/')) return drawnPicture(url.pathname)
  // In development there is no build whose version could change.
  if (url.pathname.endsWith('/modulefederation/version.json') && (dev || stateNow().release)) {
    return { type: 'application/json', body: JSON.stringify({ version: stateNow().release || 'dev' }) }
  }
  return partnerPage(url)
}

/** The built app of both kinds, or in development the app straight from its sources. */
async function pages(dev: boolean): Promise<{ app: Next; h5: Next }> {
  if (!dev) {
    // In sirv's dev mode files are looked up at each request, so a new build is served without a
    // restart.
    const built = (kind: string) => sirv(here(`../.standin/${kind}`), { dev: true, etag: true }) as Next
    return { app: built('app'), h5: built('h5') }
  }
  // Loaded here and not at the top, so that serving a built app does not need Vite.
  const { createServer: createVite } = await import('vite')
  const { appConfig } = await import('../vite.config.ts')
  const source = async (kind: 'APP' | 'H5', base: string) => {
    const config = appConfig({ brand: (process.env.BRAND ?? 'muv') as Brand, kind, standIn: true, outDir: 'dist' })
    const vite = await createVite({
      ...config,
      configFile: false,
      base,
      appType: 'mpa',
      server: { middlewareMode: true, hmr: false, ws: false, watch: process.env.WATCH === '0' ? null : undefined },
    })
    return vite.middlewares as unknown as Next
  }
  const app = await source('APP', '/')
  let h5: Promise<Next> | undefined
  return {
    app,
    // The second Vite server starts with the first request for it. The promise is kept, so
    // requests arriving meanwhile share that one server.
    h5: (request, response, next) => void (h5 ??= source('H5', '/h5/')).then((serve) => serve(request, response, next)),
  }
}

export async function startPlatform({ port = Number(process.env.PORT) || 8080, dev = false } = {}) {
  const { app, h5 } = await pages(dev)
  const server = createServer(async (request, response) => {
    const url = new URL(request.url!, 'http://platform')
    if (request.method === 'POST' && url.pathname.startsWith('/platform/')) {
      try {
        return sendJson(response, pullLever(url.pathname, await bodyOf(request)))
      } catch (problem) {
        return sendJson(response, { error: (problem as Error).message }, 400)
      }
    }
    if (await service(request, response, url)) return
    // Matches /query/, /usecase/, /api/, /clientapi/ and forms such as /api_x/. Without this, a
    // call to an unknown service would fall through to the app's pages.
    if (/^\/(query|usecase|(client)?api(_\w+)?)\//.test(url.pathname)) {
      console.warn(`no service ${request.method} ${url.pathname}`)
      return sendJson(response, { success: false, code: 404, msg: '服务不存在', data: null })
    }
    const reply = await other(request, url, dev).catch((): Reply => ({
      status: 400,
      type: 'text/plain; charset=utf-8',
      body: 'bad request',
    }))
    if (reply) return send(response, reply.status ?? 200, reply.type, reply.body, reply.maxAge)
    const missing = () => send(response, 404, 'text/plain; charset=utf-8', 'not found')
    if (url.pathname === '/h5') return response.writeHead(302, { location: '/h5/' }).end()
    if (url.pathname.startsWith('/h5/')) {
      // The built files lie in a folder of their own, so /h5/a.js is looked up as /a.js. In
      // development Vite has /h5/ as its base and needs the full path.
      if (!dev) request.url = request.url!.slice(3)
      return h5(request, response, missing)
    }
    app(request, response, missing)
  })
  // A port already in use rejects the start instead of leaving it waiting.
  await new Promise<void>((done, failed) => server.once('error', failed).listen(port, done))
  // Read after listening, since port 0 is replaced by a real one only then.
  return { server, address: `http://localhost:${(server.address() as { port: number }).port}/` }
}
