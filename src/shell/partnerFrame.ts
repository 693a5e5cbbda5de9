import { toast } from '@/core/feedback'
import { ONLY_ON_PHONE, phone } from './NativeBridge'
import { _requestPower } from './device'
import { openForeignFrame } from './foreignFrame'
import { openOutside } from './outside'

/** A partner's page below the status bar. With `askFirst` it may take pictures; it opens whatever the answer. */
export async function openSafeAreaFrame(address: string, name: string, askFirst = false) {
  if (!phone()) return toast(ONLY_ON_PHONE)
  if (askFirst) await _requestPower(['camera', 'storage'], '相机权限用于图片上传')
  await openOutside(address, (url, bridge) => {
    const { top } = bridge.safeArea
    openForeignFrame(bridge, {
      name,
      url,
      rect: { x: 0, y: top, w: bridge.winWidth, h: bridge.winHeight - top },
      enter: 'bottom',
      duration: 300,
      progress: '加载中',
      background: '#F6F6F6',
      bounce: false,
      zoom: false,
      editable: false,
      swipeBack: false,
    })
  })
}

export interface GroupRule {
  personCount: number
  activityFreeGiftDetailList?: { freeGiftType: number; freeGiftCount: number; freeGiftName?: string }[]
}

/** What each size of a group brings, a line each. */
export const buildGroupRuleTexts = (rules?: GroupRule[]) =>
  (rules ?? []).map(({ personCount, activityFreeGiftDetailList }) => {
    const gifts = (activityFreeGiftDetailList ?? []).map(({ freeGiftType, freeGiftCount, freeGiftName }) =>
      freeGiftType === 1 ? `${freeGiftCount}张“${freeGiftName}”优惠券` : `${freeGiftCount}元返利金`,
    )
    return `${personCount}人成功拼团，您将获得${gifts.join('、')}`
  })
