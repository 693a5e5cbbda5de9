import { randomUUID } from 'node:crypto'
import type { IncomingHttpHeaders } from 'node:http'
import { Refusal, serve, text, type Reply } from '../services.ts'
import { remember } from '../world/memory.ts'

const buckets = ['qiv-good-skus', 'qiv-cualifications', 'qiv-basedata']
const VALID = 15 * 60_000

/** The platform shows what others have stored, so only pictures keep their type. */
const pictureTypes = ['image/png', 'image/jpeg', 'image/jpg', 'image/gif', 'image/bmp']

const grants = remember(() => new Map<string, { token: string; bucket: string; until: number }>())
const objects = remember(() => new Map<string, { type: string; body: Buffer }>())

/** The address under which the asking page reaches this machine. */
const originOf = ({ referer, host }: IncomingHttpHeaders) => (referer ? new URL(referer).origin : `http://${host}`)

serve({
  'GET /api/oss/config': ({ query, headers }) => {
    const bucket = text(query.bucket)
    if (!buckets.includes(bucket)) throw new Refusal('存储空间不存在')
    const [accessKeyId, securityToken, until] = [randomUUID(), randomUUID(), Date.now() + VALID]
    grants().set(accessKeyId, { token: securityToken, bucket, until })
    return {
      endpoint: `${originOf(headers)}/storage`,
      bucket,
      accessKeyId,
      securityToken,
      expiration: new Date(until).toISOString(),
    }
  },
})

function mayWrite(headers: IncomingHttpHeaders, bucket: string) {
  const grant = grants().get(String(headers['x-store-key']))
  return !!grant && grant.token === headers['x-store-token'] && grant.bucket === bucket && grant.until > Date.now()
}

const plain = (status: number, body: string): Reply => ({ status, type: 'text/plain; charset=utf-8', body })

/** `/storage/bucket/key`: PUT stores, POST with `from` keeps a styled copy of another object, GET shows. */
export function storedObject(method: string, url: URL, headers: IncomingHttpHeaders, body?: Buffer): Reply {
  const [bucket, ...parts] = url.pathname.replace('/storage/', '').split('/').map(decodeURIComponent)
  const key = `${bucket}/${parts.join('/')}`
  if (method === 'GET') {
    const object = objects().get(key)
    return object ?? plain(404, 'no such object')
  }
  if (!mayWrite(headers, bucket)) return plain(403, 'no credentials for this bucket, or expired')
  if (method === 'PUT') {
    const type = String(headers['content-type'])
    objects().set(key, {
      type: pictureTypes.includes(type) ? type : 'application/octet-stream',
      body: body ?? Buffer.alloc(0),
    })
    return plain(200, 'stored')
  }
  const source = objects().get(`${bucket}/${url.searchParams.get('from')}`)
  if (method !== 'POST' || !source) return plain(404, 'no such object')
  objects().set(key, source)
  return plain(200, 'stored')
}
