/*
 * Mounts the table with columns and rows and reads the body back as text, a list of cells for each
 * row. The cases cover which cells are drawn, how an edit reaches the row, and what `validateForm`
 * gives: it rejects with the failing fields, or resolves with nothing.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { elements, mount, type, unmount } from '../../../tests/mount'
import QivTable from './QivTable.vue'
import type { TableColumn } from './types'

afterEach(unmount)
const cells = () => elements('tbody tr').map((row) => [...row.children].map((cell) => cell.textContent?.trim()))

test('shows rows by their columns', async () => {
  const isshow = vi.fn((_column: TableColumn, row?: Record<string, unknown>) => row?.id !== 2)
  const columns: TableColumn[] = [
    { key: 'name', label: '商品' },
    { key: 'price', getVal: ({ price }) => `￥${price}` },
    { key: 'stock', isshow },
    { key: 'more', type: 'own' },
  ]
  await mount(QivTable, {
    columns,
    data: [
      { id: 1, name: '甲', price: 3, stock: 7 },
      { id: 2, name: '乙', price: 5, stock: 0 },
    ],
  })
  // Row 2 has three cells, not four: where `isshow` says no the cell is left out, not blanked,
  // while the column without a slot stays as an empty one.
  expect(cells()).toEqual([
    ['甲', '￥3', '7', ''],
    ['乙', '￥5', ''],
  ])
  expect(isshow.mock.calls[0][1]).toBeUndefined()
  await mount(QivTable, { columns })
  expect(cells()).toEqual([['暂无数据']])
})

test("edits cells in their rows and checks them by the row's rules", async () => {
  const input = vi.fn()
  const data: Record<string, unknown>[] = [{ id: 1 }, { id: 2 }]
  const columns: TableColumn[] = [
    { key: 'count', type: 'digit', fieldoption: { input } },
    { key: 'total', getVal: ({ count }) => `${(count ?? 0) * 2}` },
  ]
  // Rules go by the row's place: the first row has none, so that only the second row's empty count
  // is reported.
  const table = await mount<{ validateForm(): Promise<void> }>(QivTable, {
    columns,
    data,
    rules: [{}, { count: { required: true, message: '请输入' } }],
  })
  await expect(table.validateForm()).rejects.toEqual([{ name: 'count', message: '请输入' }])
  await type('tbody tr:nth-child(2) input', '4')
  expect(data[1]).toEqual({ id: 2, count: '4' })
  expect(input).toHaveBeenCalledWith('4', expect.objectContaining({ field: 'count' }))
  // The editor stores the string '4', and the total drawn from the same row becomes '4' * 2 = 8.
  expect(cells()[1][1]).toBe('8')
  await expect(table.validateForm()).resolves.toBeUndefined()
})

test('has nothing to check without an editor', async () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {})
  const table = await mount<{ validateForm(): Promise<void> }>(QivTable, {
    columns: [{ key: 'name' }],
    data: [{ name: '甲' }],
  })
  await expect(table.validateForm()).resolves.toBeUndefined()
  expect(warn).toHaveBeenCalledWith('当前表格中不存在表单')
})
