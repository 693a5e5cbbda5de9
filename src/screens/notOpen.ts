const names = [
  'ActivetityInfo', 'ApplyBuyGoodsList', 'ApplyInvoiceForm', 'BrandList', 'CollectiveSale', 'CombinedMedicationList', 'DrugOfThreeTags', 'FactoryList',
  'FiduciaryLoan', 'FilingApplication', 'HotZone', 'InsureIndex', 'NewProductList', 'PackageDetail', 'PackagePurchaseList', 'PrescriptionEntrance',
  'ProductList', 'PromotionCollection', 'PromotionProductList', 'RegularTasks', 'SearchPage', 'SecKillActivity', 'SelectRecharge', 'SinginList',
  'TrialProduct', 'UnpurchasedActivityZone', 'VoucherCenter', 'XsLoan', 'XsMyLoan',
]

/** Where links of the mall lead that has no screen there yet: to one that says so, with a way back. */
export const notOpen = Object.fromEntries(names.map((name) => [name, () => import('./NotOpen/NotOpen.vue')]))
