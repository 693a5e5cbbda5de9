/*
 * Mounts QivForm from lists of field descriptors and works the resulting Vant controls as a user
 * would. Input travels from a control into the shared `formData` record under the field's key, and
 * to the callbacks in the descriptor. The tests cover this path, validation by key, folding,
 * pickers and calendars that close after a choice, and the buttons in the footer. The form gets
 * reactive proxies, while the tests read the plain objects behind them.
 */
import { reactive } from 'vue'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { element, elements, mount, settled, tap, type, unmount } from '../../../tests/mount'
import QivForm from './QivForm.vue'
import type { CalendarOption, FieldDescriptor, PickerOption } from './types'

interface FormExposed {
  validateForm(names?: string[]): Promise<void>
  operateFieldFn(field: string, method: string): void
}

beforeEach(() => {
  vi.stubGlobal('scrollTo', () => {})
})
afterEach(unmount)

/**
 * `reactive` wraps the given record without copying it, so what the form writes can be read from
 * the caller's own `formData`.
 */
const show = (formFields: FieldDescriptor[], formData: Record<string, unknown>, more = {}) =>
  mount<FormExposed>(QivForm, { formFields: reactive(formFields), formData: reactive(formData), ...more })

test("writes what is entered under each field's key and tells its descriptor", async () => {
  const [input, change, click] = [vi.fn(), vi.fn(), vi.fn()]
  const formData: Record<string, unknown> = { papers: ['invoice'] }
  const options = [
    { value: 'invoice', label: '发票' },
    { value: 'report', label: '质检报告' },
  ]
  await show(
    [
      { field: 'name', label: '收货人', type: 'text', input },
      { field: 'papers', label: '单据', type: 'checkbox', isCheckBoxGroup: true, options, change },
      { field: 'way', label: '配送', type: 'radio', options, click },
      { field: 'agree', label: '同意', type: 'checkbox' },
      { field: 'odd', type: 'else' } as never,
    ],
    formData,
  )
  // Five descriptors give four fields: the one with an unknown type draws none and must not break
  // the others.
  expect(elements('.van-field')).toHaveLength(4)

  await type('input', '王敏')
  expect(input).toHaveBeenCalledWith('王敏', expect.objectContaining({ field: 'name' }))
  // The second box joins 'invoice', which was ticked from the start, so the callback gets both
  // values in a new list.
  await tap('.van-checkbox-group .van-checkbox:nth-child(2)')
  expect(change).toHaveBeenCalledWith(['invoice', 'report'])
  await tap('.van-radio:nth-child(2)')
  expect(click).toHaveBeenCalledOnce()
  // The boxes of the group come first in the page; the last one is the single box of `agree`.
  elements('.van-checkbox').at(-1)!.click()
  await settled()
  expect(formData).toEqual({ name: '王敏', papers: ['invoice', 'report'], way: 'report', agree: true })
})

test('marks a field as required when any of its rules is, and validates by key', async () => {
  const form = await show(
    [
      { field: 'phone', label: '手机号', type: 'tel', required: false },
      { field: 'note', label: '备注', type: 'text', required: true },
      { field: 'free', label: '其他', type: 'text' },
    ],
    { phone: '', note: '' },
    { formRules: { phone: [{ pattern: /^\d*$/ }, { required: true, message: '请输入手机号' }] } },
  )
  // `phone` is marked because its second rule requires it, despite `required: false` in the
  // descriptor; `note` is marked by its descriptor alone; `free` has neither.
  expect(elements('.van-field__label').map((label) => label.className.includes('required'))).toEqual([
    true,
    true,
    false,
  ])
  // `required` in a descriptor only sets the mark. Without a rule the empty `note` passes, and the
  // full validation reports `phone` alone.
  await expect(form.validateForm(['note'])).resolves.toBeUndefined()
  await expect(form.validateForm()).rejects.toEqual([{ name: 'phone', message: '请输入手机号' }])
  const focus = vi.spyOn(elements('input')[1], 'focus')
  form.operateFieldFn('note', 'focus')
  expect(focus).toHaveBeenCalledOnce()
  // A method the control doesn't have must be passed over without throwing.
  form.operateFieldFn('note', 'nothing of that name')
})

test('folds a wrapped text under its head', async () => {
  await show([{ field: 'note', label: '备注', type: 'textarea', isOpenWrap: true, isShowLabel: true, isFold: true }], {
    note: '',
  })
  // The head says whether there is text even while the field is folded: 未填写 for empty, 已填写 once
  // something was entered.
  expect(element('.head').textContent).toContain('未填写')
  expect(element('.van-field').classList).toContain('folded')
  await tap('.head')
  expect(element('.van-field').classList).not.toContain('folded')
  await type('textarea', '上午送')
  expect(element('.head').textContent).toContain('已填写')
})

test.each([
  ['picker', 'pickeroption', { type: 'date' }, '.van-picker__confirm'],
  ['calendar', 'calendaroption', { type: 'single' }, '.van-calendar__confirm'],
])('a %s closes after the choice unless its callback keeps it open', async (_, key, kind, button) => {
  // The first call gives `true`, which keeps the popup open; the later ones give `undefined`,
  // which lets it close.
  const confirm = vi.fn().mockReturnValueOnce(true)
  // The form closes the popup by writing `isshow` into this very object, so the test reads the
  // result from it.
  const option = reactive<PickerOption & CalendarOption>({ ...(kind as object), isshow: true, confirm })
  await show(
    [
      { field: 'day', type: 'text', [key]: option },
      { field: 'none', type: 'text', [key]: { isshow: true } },
    ],
    {},
  )
  await vi.waitFor(() => element(button), 10_000)
  // The second field's option has `isshow` but no `type`, and so it opens nothing.
  expect(elements(button)).toHaveLength(1)
  await tap(button)
  await vi.waitFor(() => expect(confirm).toHaveBeenCalledExactlyOnceWith(expect.any(Date)))
  expect(option.isshow).toBe(true)
  await tap(button)
  await vi.waitFor(() => expect(option.isshow).toBe(false))
})

test('shows all its buttons as soon as one counts, and none while it is disabled', async () => {
  const fields: FieldDescriptor[] = [{ field: 'agree', label: '同意', type: 'checkbox' }]
  const operations = [
    { id: 1, text: '重置', isShow: false },
    { id: 2, text: '保存', isShow: () => true },
  ]
  await show(fields, {}, { operations })
  // The first button has `isShow: false`, yet it appears because the second one counts.
  expect(elements('footer button')).toHaveLength(2)
  // With the hidden button alone, none counts and the whole footer is left out.
  await show(fields, {}, { operations: operations.slice(0, 1) })
  expect(elements('footer')).toHaveLength(0)
  const formData = {}
  await show(fields, formData, { operations, disabled: true })
  expect(elements('footer')).toHaveLength(0)
  // A disabled form must ignore the tap, so not even a key for `agree` appears in the record.
  await tap('.van-checkbox')
  expect(formData).toEqual({})
})
