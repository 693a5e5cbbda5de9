export const LabelType = { PriceLabel: 1, TitleLabel: 2, ServiceLabel: 3 }
export const RotationPlotShowType = { Top: 1, Details: 2 }
export const ReducationType = { Money: 1, Amount: 2 }
export const PackageGiftType = { Receive: 1, Purchase: 2, Gift: 3 }
export const CollectType = { Goods: 1, Brand: 2, Subscribe: 3 }

/** Filing states of controlled goods; `String(state)` finds the absent one too. */
export const PurchaseType: Record<string, string> = {
  null: '提交备案申请',
  undefined: '提交备案申请',
  0: '提交备案申请',
  1: '备案申请审核中',
  2: '审核通过',
  3: '申请被驳回，请重新提交',
  4: '备案已失效，请重新申请',
  5: '请联系事业部销售助理处理',
}
