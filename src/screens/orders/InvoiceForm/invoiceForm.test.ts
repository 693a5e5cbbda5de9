/*
 * Runs the two invoice composables together against mocked reads and writes, and checks what is
 * shown, sent and passed to `onSuccess`. `beforeEach` fills `titlesOf` and `auditsOf`, from which
 * the `readAtOnce` mock answers by path and store; `open` builds the form in the current scope and
 * waits for its loads. A test that needs other answers must change those tables before it calls
 * `open`, because the first load starts at once.
 */
import { toast } from '@/core/feedback'
import { readAtOnce, writeAtOnce } from '@/core/request'
import { _go } from '@/shell/navigation'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { effectScope, nextTick, reactive } from 'vue'
import { compose } from '../../../../tests/mount'
import { useInvoiceSubmission } from './useInvoiceSubmission'
import { useInvoiceTitles, type InvoiceFormProps } from './useInvoiceTitles'

vi.mock('@/core/feedback', () => ({ toast: vi.fn(), confirm: vi.fn(async () => true) }))
vi.mock('@/core/session', () => ({
  $auth: { getCustomerId: () => '1', getCustomerName: () => '沐禾诊所' },
  sameStore: () => () => true,
}))
vi.mock('@/core/request', () => ({ readAtOnce: vi.fn(), writeAtOnce: vi.fn() }))
vi.mock('@/shell/navigation', () => ({ _go: vi.fn() }))
vi.mock('@/shell/stack/stack', () => ({ top: () => undefined, state: {} }))
vi.mock('@/core/qiv', () => ({ $qiv: { openLoading() {}, clearLoading() {} } }))

const title = {
  companyName: '杏澜连锁',
  taxpayerNo: '92510100MA6C320011',
  address: '天府大道',
  phone: '13700008888',
  bankOfDeposit: '工商银行',
  bankAccount: '44022300',
}
const none = { companyName: '', taxpayerNo: '', address: '', phone: '', bankOfDeposit: '', bankAccount: '' }
/** The answers about each store; a promise comes when it is settled. */
let titlesOf: Record<string, unknown>
let auditsOf: Record<string, unknown>
/**
 * A timer fires after the pending promise callbacks, so awaiting this lets the chained loads
 * finish.
 */
const settled = () => new Promise((done) => setTimeout(done))

let scope = effectScope()
afterEach(() => scope.stop())
// Tests overwrite entries of the tables, and a stopped scope can't be used again, so both are made
// anew.
beforeEach(() => {
  scope = effectScope()
  vi.clearAllMocks()
  // Store 1 has just a taxpayer number; store 2 is a head store of nature 2, with both titles full
  // and with pictures.
  titlesOf = {
    1: {
      plainInvoice: { ...none, taxpayerNo: title.taxpayerNo },
      dedicatedInvoice: none,
      isMain: false,
      businessNature: 1,
    },
    2: {
      plainInvoice: title,
      dedicatedInvoice: { ...title, taxpayerFormURL: 'a,b', collectTaxFor: 'c' },
      isMain: true,
      businessNature: 2,
    },
  }
  auditsOf = {}
  // `base-audit-info` is read without parameters, hence the defaults, and doesn't end in `audit`,
  // so the first check lets it through to the second.
  vi.mocked(readAtOnce).mockImplementation((async (path: string, { customerId = '' } = {}) => {
    // A promise put in a table is awaited here, which lets a test hold an answer back.
    const data = await (path.endsWith('audit')
      ? auditsOf[customerId]
      : path.endsWith('base-audit-info')
        ? { businessNature: 1 }
        : titlesOf[customerId])
    // A store without an entry gets a failed answer, as every review does while `auditsOf` is
    // empty.
    return data ? { success: true, data } : { success: false, msg: '' }
  }) as never)
  vi.mocked(writeAtOnce).mockResolvedValue({ success: true, data: null })
})

async function open(given: Partial<InvoiceFormProps> = {}) {
  // Reactive, so that the watcher on `invoiceCustomerId` notices when a test changes the store.
  const props = reactive<InvoiceFormProps>({ from: 'confirmOrder', checkedInvoiceType: 'plainInvoice', ...given })
  const onSuccess = vi.fn()
  const form = compose(() => {
    const titles = useInvoiceTitles(props)
    return { props, onSuccess, ...titles, ...useInvoiceSubmission(props, titles, onSuccess) }
  }, scope)
  await settled()
  return form
}
const sent = () => vi.mocked(writeAtOnce).mock.calls

// `setTitles` fills in the store's name before it takes the snapshot, so `checkModified` finds no
// difference and `isUpdate` is false.
test('an empty title begins with the name of the store, which is no change', async () => {
  const { submit, current, onSuccess } = await open()
  expect(current.value!.form.companyName).toBe('沐禾诊所')
  // Two submissions at once must end in a single write.
  await Promise.all([submit(), submit()])
  expect(sent()).toEqual([
    [
      '/usecase/aftersale/orderinvoice/set-coustomer-orderinvoiceinfo',
      {
        ...none,
        companyName: '沐禾诊所',
        taxpayerNo: title.taxpayerNo,
        orderId: '',
        makeInvoiceType: 2,
        taxpayerFormURL: '',
        collectTaxFor: undefined,
        customerId: '1',
        isUpdate: false,
        invoiceType: 1,
      },
    ],
  ])
  expect(onSuccess.mock.calls).toEqual([[1]])
})

test('nothing of one store gets into the titles of another, however late it comes', async () => {
  let answer = (_titles: unknown) => {}
  const late = titlesOf[2]
  titlesOf[2] = new Promise((done) => {
    answer = done
  })
  const { props, kinds, taxpayerFormPics, businessNature } = await open({ invoiceCustomerId: '1' })
  props.invoiceCustomerId = '2'
  // Without this tick Vue would merge both changes, find '1' unchanged and never start the load of
  // store 2.
  await nextTick()
  props.invoiceCustomerId = '1'
  await settled()
  // This answer belongs to load 2 while `loads` is already 3, so it is dropped.
  answer(late)
  await settled()
  expect([kinds.value.map(({ form }) => form.bankAccount), taxpayerFormPics.value, businessNature.value]).toEqual([
    ['', ''],
    [],
    1,
  ])

  // The held promise is settled by now, so store 2 loads normally; as it is a head store, its
  // nature 2 goes before the own 1.
  props.invoiceCustomerId = '2'
  await settled()
  expect([kinds.value.map(({ form }) => form.bankAccount), taxpayerFormPics.value, businessNature.value]).toEqual([
    ['44022300', '44022300'],
    ['a', 'b'],
    2,
  ])
  props.invoiceCustomerId = '1'
  await settled()
  expect([kinds.value.map(({ form }) => form.bankAccount), taxpayerFormPics.value, businessNature.value]).toEqual([
    ['', ''],
    [],
    1,
  ])
})

// `setTitles` copies the fields by the names in `titleFields`, so `taxpayerFormURL` and
// `collectTaxFor` of store 2 don't get into the form.
test('the titles of the head store are locked even when its reviews are not known, and are used without being sent', async () => {
  const { disableEdit, tagOf, current, submit, onSuccess } = await open({
    invoiceCustomerId: '2',
    isCheckedMainStoreInvoice: true,
    checkedInvoiceType: 'dedicatedInvoice',
  })
  expect([disableEdit.value, tagOf({ auditData: { auditStatus: 1, reason: '' } }), current.value!.form]).toEqual([
    true,
    undefined,
    title,
  ])
  // With no `info` the amount counts as 0, which is not too little, so the special kind stays and
  // its value 2 is passed on.
  await submit()
  expect([sent(), onSuccess.mock.calls]).toEqual([[], [[2]]])
})

test('a review locks its own title alone', async () => {
  auditsOf[1] = {
    plainInvoiceAudit: { auditStatus: 3, reason: '抬头有误' },
    dedicatedInvoiceAudit: { auditStatus: 1, reason: '' },
  }
  // An empty kind falls back to the plain one, except in `confirmOrder`.
  const { disableEdit, isRejected, curInvoiceType } = await open({ from: 'invoiceInfo', checkedInvoiceType: '' })
  expect([curInvoiceType.value, disableEdit.value, isRejected.value]).toEqual(['plainInvoice', false, true])
  curInvoiceType.value = 'dedicatedInvoice'
  expect([disableEdit.value, isRejected.value]).toEqual([true, false])
})

test('a special invoice below 500 yuan becomes a plain one, and is not sent', async () => {
  const { submit, curInvoiceType, onSuccess } = await open({
    invoiceCustomerId: '2',
    checkedInvoiceType: 'dedicatedInvoice',
    info: { orderAmountSum: 499.99 } as never,
  })
  // The title itself passes, which calls `toast` with undefined before the message about the
  // amount; hence `lastCall` below.
  await submit()
  expect([curInvoiceType.value, vi.mocked(toast).mock.lastCall, sent(), onSuccess.mock.calls]).toEqual([
    'plainInvoice',
    ['商品实付金额小于500，请申请普通发票'],
    [],
    [],
  ])
})

test('an application says which company the delivery note names, or goes on to the orders', async () => {
  // `before` copies the flag while it is still false; the ref itself changes with the first
  // submission.
  const {
    submit,
    outboundCompany,
    isMismatchOpen,
    isMismatchOpen: { value: before },
    onSuccess,
    current,
  } = await open({ from: 'orderList', orderId: '77' })
  // Refuses the first write alone; the second falls back to the success set in `beforeEach`.
  vi.mocked(writeAtOnce).mockResolvedValueOnce({ success: false, code: 66666, msg: '杏澜连锁' })
  // Now the form differs from its snapshot, so `isUpdate` is true in both writes.
  current.value!.form.companyName = '杏澜'
  await submit()
  expect([
    before,
    isMismatchOpen.value,
    outboundCompany.value,
    vi.mocked(toast).mock.calls.filter(([text]) => text),
    onSuccess.mock.calls,
  ]).toEqual([false, true, '杏澜连锁', [], []])
  await submit()
  expect(sent().map(([path, body]) => [path.split('/').pop(), body])).toEqual(
    Array(2).fill(['apply-orderinvoice', expect.objectContaining({ orderId: '77', isUpdate: true, customerId: '1' })]),
  )
  expect([vi.mocked(_go).mock.calls, onSuccess.mock.calls]).toEqual([[['MyOrder', { Index: 0 }]], [[1]]])
})
