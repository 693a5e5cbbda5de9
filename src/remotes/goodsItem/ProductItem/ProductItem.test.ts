/*
 * Binds one mounted row to three goods in turn and reads the page after each change, so that a
 * notice or a countdown left over from the former record would show.
 */
import { formatDate } from '@/core/dates'
import { afterEach, expect, it } from 'vitest'
import { reactive } from 'vue'
import { element, elements, mount, settled, unmount } from '../../../../tests/mount'
import { activity, goods } from '../buying/samples'
import ProductItem from './ProductItem.vue'

afterEach(unmount)

it('a row that comes to show another goods keeps nothing of the former one', async () => {
  // The window from 2020 to 2099 and an end one hour ahead keep the countdown running whenever the
  // test is run.
  const header = {
    isDisplayCountdown: true,
    countdownStartTime: '2020-01-01',
    countdownEndTime: '2099-01-01',
    endTime: formatDate(Date.now() + 3_600_000),
  }
  const soldOut = goods({ id: 'a', isSoldOut: true, arrivalNotice: true })
  const onSale = goods({ id: 'b', _metaActivity: activity({ activityType: 8, activityInfo: header }) })
  const row = reactive({ modelValue: soldOut })
  await mount(ProductItem, row)
  expect(element('.notice').textContent).toContain('已 订 阅')
  row.modelValue = onSale
  await settled()
  expect(element('.time').textContent).toContain('距结束')
  row.modelValue = goods({ id: 'c', isSoldOut: true })
  await settled()
  expect(elements('.time')).toEqual([])
  expect(element('.notice').textContent).toContain('到货通知')
})
