/*
 * Checks that switchGoods reports the state the server ended in, with a mocked write that flips
 * isCollect and a mocked read that tells it.
 */
import { expect, it, vi } from 'vitest'
import { switchGoods } from './switchGoods'

const server = vi.hoisted(() => ({ isCollect: false, fault: '' }))
vi.mock('@/core/request', () => ({
  async write() {
    if (server.fault === 'refused') return { success: false, code: 400, msg: '商品已下架' }
    // 'unanswered' flips the state and then fails, 'lost' fails without flipping; the answers are
    // alike, so the read decides.
    if (server.fault !== 'lost') server.isCollect = !server.isCollect
    return server.fault ? { success: false, code: 500, msg: '连接失败' } : { success: true, data: null }
  },
  read: async () => ({ success: true, data: { commodityInfomation: { isCollect: server.isCollect } } }),
}))

it.each([
  ['', true],
  ['unanswered', true],
  ['lost', false],
  ['refused', false],
])('ends as the platform has it: %s', async (fault, isOn) => {
  Object.assign(server, { isCollect: false, fault })
  expect(await switchGoods('', 'g', 'isCollect', false)).toMatchObject({ isOn, isChanged: isOn })
})
