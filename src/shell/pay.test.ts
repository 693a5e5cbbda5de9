/*
 * Checks that the answers of the native pay modules become results of one shape, and that failures
 * become results too. The modules are mocked behind the phone's `require`, so a test calls
 * `modules` first and then `$pay`, which looks its module up anew on each call.
 */
import { expect, it, vi } from 'vitest'
import { $pay } from './pay'

/**
 * A name that isn't listed gives undefined, which `$pay` takes for a module that can't be loaded.
 */
const modules = (names: Record<string, unknown>) => vi.stubGlobal('phone', { require: (name: string) => names[name] })
const signed = { appid: 'a', prepayid: 'b', partnerid: 'c', noncestr: 'd', timestamp: 'e', package: 'f', sign: 'g' }

// The code may come as text or as a number; `Data` is text either way, so 6001 gives '6001'.
it.each([
  ['9000', { IsSuccess: true, Data: '9000', Msg: '支付成功 ' }],
  [6001, { IsSuccess: false, Data: '6001', Msg: '用户中途取消支付操作' }],
  ['1234', { IsSuccess: false, Data: '1234', Msg: '未知错误' }],
])('Alipay answers %s', async (code, result) => {
  const pay = vi.fn().mockResolvedValue({ code })
  modules({ aliPayPlus: { pay } })
  expect(await $pay.aliPay('signed text')).toEqual(result)
  expect(pay).toHaveBeenCalledExactlyOnceWith('signed text')
})

// A `msg` outranks the code: NOTENOUGH with -2 reads as too little balance, while -2 alone reads
// as cancelled.
it.each([
  [{ status: true }, { IsSuccess: true, Data: true, Msg: '支付成功' }],
  [
    { status: false, msg: 'NOTENOUGH', code: -2 },
    { IsSuccess: false, Data: 'NOTENOUGH', Msg: '余额不足' },
  ],
  [
    { status: false, code: -2 },
    { IsSuccess: false, Data: -2, Msg: '用户取消支付' },
  ],
  [
    { status: false, code: 0 },
    { IsSuccess: false, Data: 0, Msg: '未知错误' },
  ],
])('WeChat answers %j', async (answer, result) => {
  const pay = vi.fn().mockResolvedValue(answer)
  modules({ wxPlus: { pay } })
  expect(await $pay.wxPay(JSON.stringify(signed))).toEqual(result)
  expect(pay).toHaveBeenCalledExactlyOnceWith({
    apiKey: 'a',
    orderId: 'b',
    mchId: 'c',
    nonceStr: 'd',
    timeStamp: 'e',
    package: 'f',
    sign: 'g',
  })
})

it('a module that fails or is missing, and a parameter that is none, reject nothing', async () => {
  modules({
    wxPlus: { pay: () => Promise.reject(Object.assign(new Error('closed'), { msg: undefined, code: -1 })) },
    aliPayPlus: { pay: () => Promise.reject(new Error('closed')) },
  })
  expect([(await $pay.wxPay(signed))?.Msg, (await $pay.aliPay('x')).Msg]).toEqual(['系统错误-1', '未知错误'])
  modules({})
  expect(await $pay.aliPay('x')).toEqual({ IsSuccess: false, Data: -1, Msg: '模块aliPayPlus加载失败！ ' })
  expect(await $pay.wxPay(signed)).toEqual({ IsSuccess: false, Data: -1, Msg: '模块wxPayPlus加载失败！ ' })
  // Neither text parses as JSON, so `wxPay` returns undefined at once and not a promise.
  expect([$pay.wxPay('{'), $pay.wxPay('')]).toEqual([undefined, undefined])
})
