/*
 * Passes a prepared order to the phone's Alipay or WeChat module and turns what comes back into a
 * `NativePayResult`. Both paths look up the module first and answer with a failed result when
 * there is none. Alipay's outcome is read from its code alone; WeChat's goes through
 * `wxPayCallback`, which takes resolved and rejected calls alike.
 */
import { phone, type NativeModules } from './NativeBridge'
import { quietly } from './page'

/** What the phone's pay module says. Whether an order is paid, only the platform knows. */
export interface NativePayResult {
  IsSuccess: boolean
  Data?: string | number | boolean
  Msg: string
}

/** What the platform has signed for WeChat. */
export interface WeChatPayParameter {
  appid: string
  prepayid: string
  partnerid: string
  noncestr: string
  timestamp: string
  package: string
  sign: string
}

interface WeChatError {
  msg?: string
  code?: number
}

const UNKNOWN = '未知错误'

const aliPayTexts: Record<string, string> = {
  9000: '支付成功 ',
  8000: '正在处理中，支付结果未知（有可能已经支付成功），请查询商户订单列表中订单的支付状态',
  4000: '订单支付失败',
  5000: '重复请求',
  6001: '用户中途取消支付操作',
  6002: '网络连接出错',
  6004: '支付结果未知（有可能已经支付成功），请查询商户订单列表中订单的支付状态',
}

const weChatTexts: Record<string, string> = {
  NOAUTH: '商户无此接口权限',
  NOTENOUGH: '余额不足',
  ORDERPAID: '商户订单已支付',
  ORDERCLOSED: '订单已关闭',
  SYSTEMERROR: '系统错误',
  APPID_NOT_EXIST: 'APPID不存在',
  MCHID_NOT_EXIST: 'MCHID不存在',
  APPID_MCHID_NOT_MATCH: 'appid和mch_id不匹配',
  LACK_PARAMS: '缺少参数',
  OUT_TRADE_NO_USED: '商户订单号重复',
  SIGNERROR: '签名错误',
  XML_FORMAT_ERROR: 'XML格式错误',
  REQUIRE_POST_METHOD: '使用post方法',
  POST_DATA_EMPTY: 'post数据为空',
  NOT_UTF8: '编码格式错误',
}
const weChatCodes: Record<number, string> = { [-2]: '用户取消支付', [-1]: '系统错误-1', 1: '必传参数缺失' }

const missing = (name: string): NativePayResult => ({ IsSuccess: false, Data: -1, Msg: `模块${name}加载失败！ ` })
/**
 * Undefined both without a phone and when `require` throws, so callers have one case to test.
 */
const moduleOf = <Name extends keyof NativeModules>(name: Name) => quietly(() => phone()?.require(name))

function parameterOf(given?: WeChatPayParameter | string): WeChatPayParameter | undefined {
  if (typeof given !== 'string') return given
  try {
    // Throws on broken or empty text; the text `null` parses to null, which `wxPay` also treats as
    // nothing to pay by.
    return JSON.parse(given)
  } catch {
    return undefined
  }
}

/** Hands a payment that the platform has prepared to the phone's own pay modules. Nothing here rejects. */
export const $pay = {
  async aliPay(orderInfo: string): Promise<NativePayResult> {
    const native = moduleOf('aliPayPlus')
    if (!native) return missing('aliPayPlus')
    // A rejection becomes the empty code, which has no entry in `aliPayTexts` and so ends as a
    // failure with `UNKNOWN`. As text, 9000 and '9000' both pass the comparison below.
    const code = await native.pay(orderInfo).then(
      (answer) => String(answer.code),
      () => '',
    )
    return { IsSuccess: code === '9000', Data: code, Msg: aliPayTexts[code] ?? UNKNOWN }
  },

  /** Nothing when there is nothing to pay by. */
  wxPay(payParameter?: WeChatPayParameter | string): Promise<NativePayResult> | undefined {
    const signed = parameterOf(payParameter)
    if (!signed) return undefined
    const native = moduleOf('wxPlus')
    if (!native) return Promise.resolve(missing('wxPayPlus'))
    // `package` is a reserved word in modules and can't become a variable, so it is read from
    // `signed` below.
    const { appid, prepayid, partnerid, noncestr, timestamp, sign } = signed
    const order = {
      apiKey: appid,
      orderId: prepayid,
      mchId: partnerid,
      nonceStr: noncestr,
      timeStamp: timestamp,
      package: signed.package,
      sign,
    }
    return new Promise((resolve) => {
      // A resolved answer is passed twice because it may still report a failure: its `status`
      // decides success, and its `msg` or `code` explains the rest.
      native.pay(order).then(
        (answer) => $pay.wxPayCallback(answer, answer, resolve),
        (problem: WeChatError) => $pay.wxPayCallback(undefined, problem, resolve),
      )
    })
  },

  wxPayCallback(
    ret: { status: boolean } | undefined,
    err: WeChatError | undefined,
    resolve: (result: NativePayResult) => void,
  ) {
    if (ret?.status === true) return resolve({ IsSuccess: true, Data: true, Msg: '支付成功' })
    if (err?.msg) return resolve({ IsSuccess: false, Data: err.msg, Msg: weChatTexts[err.msg] ?? UNKNOWN })
    // A missing code is looked up as 0, which has no entry: the text is `UNKNOWN`, while `Data`
    // stays undefined.
    resolve({ IsSuccess: false, Data: err?.code, Msg: weChatCodes[err?.code ?? 0] ?? UNKNOWN })
  },
}
