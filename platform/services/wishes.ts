/*
 * Serves the wish list's introduction and its new entries, both wrapped by `older` in the
 * capitalised envelope.
 */
import { ownBuyer } from '../world/customers.ts'
import { addWish, wishesOf } from '../world/wishes.ts'
import { Raw, Refusal, serve, type Service } from '../services.ts'

/** The older services write their envelope with capitals. */
const older =
  (service: Service): Service =>
  (call) => {
    try {
      return new Raw({ IsSuccess: true, Data: service(call), Msg: '' })
    } catch (problem) {
      // A refusal becomes an ordinary answer with its message; other errors are thrown on. This
      // works for services that throw at once, since a returned promise is not awaited here.
      if (problem instanceof Refusal) return new Raw({ IsSuccess: false, Data: null, Msg: problem.message })
      throw problem
    }
  }

serve({
  'GET /api_goods/GoodsSku/newCollectDescribe': older(({ session }) => {
    const count = session!.tourist ? 0 : wishesOf(ownBuyer(session)).length
    return [
      '1. 请填写平台暂未供应、贵店有稳定需求的药品；',
      '2. 上传药品外包装图片，有助于采购专员更快找到货源；',
      '3. 采购专员会在 3 个工作日内与您联系。',
      ...(count ? [`贵店已提交 ${count} 个品种，感谢您的支持。`] : []),
    ].join('\n')
  }),
  'PUT /api_goods/GoodsSku/addNewCollection': older(({ body, session }) => addWish(ownBuyer(session), body ?? {})),
})
