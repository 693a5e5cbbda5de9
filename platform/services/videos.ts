/*
 * Gives out play data for the videos of devices, whose ids `videoOf` derives from the goods.
 */
import { Refusal, serve, text, type Call } from '../services.ts'
import { goodsById } from '../world/goods.ts'

/** Devices are shown at work. */
export const videoOf = ({ id, kind }: { id: string; kind: string }) => (kind === 'device' ? `video-${id}` : undefined)

function asked({ query }: Call) {
  const id = text(query.videoId)
  const goods = goodsById(id.replace('video-', ''))
  // Building the id again and comparing it refuses goods of other kinds, and also a bare goods id,
  // from which `replace` takes nothing away.
  if (!goods || videoOf(goods) !== id) throw new Refusal('视频不存在或已下架')
  return id
}

serve({
  'GET /api/Vod/GetVideoPlayAuth': (call) => ({
    playAuth: Buffer.from(asked(call)).toString('base64'),
    videoMeta: { videoId: text(call.query.videoId) },
  }),
  'GET /api/Vod/GetPlayInfo': (call) => [{ playURL: `/videos/${asked(call)}.mp4`, format: 'mp4' }],
})
