/*
 * Covers the date rules of a licence, the choice of sample pictures and three components with
 * picture slots. The components are mounted for real and tapped, while the phone's file picker is
 * replaced by one that answers at once. What differs between them is who changes the data: some
 * edit the record they are given, another only reports to its parent.
 */
import { afterEach, expect, it, test, vi } from 'vitest'
import { reactive } from 'vue'
import { element, elements, mount, settled, tap, unmount } from '../../../../tests/mount'
import ImagesTwo from './ImagesTwo.vue'
import { chooseDate, setLongTerm, type LicenceRecord } from './licence'
import Images, { type PictureSlotRecord } from './Images.vue'
import Qualifications from './Qualifications.vue'
import { sampleOf } from './samples'

/**
 * The address that the next pick gives; an empty one stands for a pick that came to nothing, where
 * the callback is never called.
 */
let picked = '/new.png'
vi.mock('@/shell/device', async (original) => ({
  ...(await original<object>()),
  _file: (done: (address: string) => void) => {
    if (picked) done(picked)
  },
}))
// One test leaves the picker empty, so it is filled again for the next.
afterEach(() => {
  unmount()
  picked = '/new.png'
})

const licence = (name: string, fields: Partial<LicenceRecord> = {}): LicenceRecord => ({
  name,
  imgList: [],
  no: '',
  time: '2025-06-30',
  currentDate: '2025-06-30',
  showPicker: false,
  checked: false,
  ...fields,
})

test('a licence is valid to a date or without end, never both', () => {
  const record = licence('营业执照')
  setLongTerm(record, true)
  expect(record).toMatchObject({ time: '2999-12-31', checked: true })
  setLongTerm(record, false)
  expect(record).toMatchObject({ time: '', checked: false })
  setLongTerm(record, true)
  // Choosing a date takes back "without end" by itself, as the joined text "2030-01-15" differs
  // from the long-term date.
  chooseDate(record, ['2030', '01', '15'])
  expect(record).toMatchObject({ time: '2030-01-15', currentDate: '2030-01-15', checked: false })
})

test.each([
  ['营业执照', '', 'qualityImages/yyzz.png', '点击上传'],
  ['采购人员', 'zm', 'qualityImages/WTRzmzp.png', '点击上传身份证人像面'],
  ['采购人员', undefined, 'qualityImages/idcardType.png', '点击上传委托书'],
  [undefined, undefined, 'defult.png', '点击上传'],
])('the sample for %s %s', (name, type, picture, caption) => {
  expect(sampleOf(name, type)).toEqual({ picture: `./image/${picture}`, caption })
})

it('lists the licences that its parent wants, with one picture each', async () => {
  // Reactive, so that the licence added later under a new key shows up without another mount.
  const info = reactive<{ license?: LicenceRecord; drugs?: LicenceRecord }>({ license: licence('营业执照') })
  await mount(Qualifications, { info })
  expect(elements('h3').map((title) => title.textContent)).toEqual(['营业执照'])
  info.drugs = licence('药品经营许可证')
  await settled()
  expect(elements('h3')).toHaveLength(2)

  await tap('.pick')
  expect(info.license!.imgList).toEqual(['/new.png'])
  await tap('[aria-label=删除图片]')
  expect(info.license!.imgList).toEqual([])
  // With the list empty again, a pick without a result must not add an empty address.
  picked = ''
  await tap('.pick')
  expect(info.license!.imgList).toEqual([])
})

it('leaves the list of a slot to its parent', async () => {
  const events: unknown[] = []
  await mount(ImagesTwo, {
    index: 2,
    url: '/old.png',
    onDeletImg: (event: unknown) => events.push(event),
    onGetFileurl: (event: unknown) => events.push(event),
  })
  await tap('[aria-label=删除图片]')
  // The event carries the index for the parent to find the slot. The picture stays, because the
  // parent here only records the event.
  expect(events).toEqual([{ url: '/old.png', index: 2 }])
  expect(element<HTMLImageElement>('img').getAttribute('src')).toBe('/old.png')
})

it('lets a picture of the older form be taken away even where none may be given', async () => {
  const events: unknown[] = []
  const image: PictureSlotRecord = {
    name: 'YDyyzz',
    fileName: 'conUploader_YDyyzz',
    conUploader: '/old.png',
    checked: false,
  }
  await mount(Images, { image, onGetFileurl: (event: unknown) => events.push(event) })
  await tap('[aria-label=删除图片]')
  // The event's name is the record's fileName, not its name, and an empty url means removal.
  // Unlike the slot above, this component also clears the record itself.
  expect(events).toEqual([{ url: '', name: 'conUploader_YDyyzz' }])
  expect(image.conUploader).toBeNull()
  expect(element<HTMLButtonElement>('.pick').disabled).toBe(true)
})
