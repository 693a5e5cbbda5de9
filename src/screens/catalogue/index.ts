/*
 * Maps screen names to what supplies their components, so that a Vue file imported here is fetched
 * when its entry is called and not when the table is read. Two entries go through the
 * goods_item_remote container, three names share notOpen, and the others import a file from the
 * goodsItem remote's folder or from this one. Each import path is a literal, which lets the
 * bundler find the file and split it off.
 */
import { fromContainer } from '@/shell/containers'
import type { ScreenTable } from '@/shell/registry'
import { notOpen } from '../notOpen'

/**
 * The satisfies check compares the entries with ScreenTable but keeps the exact keys in the type,
 * which an annotation could widen.
 */
export const catalogue = {
  GoodsImg: fromContainer('goods_item_remote', './GoodsImg'),
  ActivityTag: fromContainer('goods_item_remote', './ActivityTag'),
  GoodsCountDown: () => import('@/remotes/goodsItem/pictures/GoodsCountDown.vue'),
  CountTime: () => import('@/remotes/goodsItem/pictures/CountTime.vue'),
  goodItem: () => import('@/remotes/goodsItem/pictures/GoodItem.vue'),
  SpecialItem: () => import('@/remotes/goodsItem/pictures/SpecialItem.vue'),
  UnableActivity: () => import('@/remotes/goodsItem/UnableActivity/UnableActivity.vue'),
  ActivityTxt: () => import('@/remotes/goodsItem/ActivityTxt/ActivityTxt.vue'),
  MutiActivity: () => import('./MutiActivity/MutiActivity.vue'),
  ProductDetails: () => import('./ProductDetails/ProductDetails.vue'),
  ProductList: notOpen,
  SearchPage: notOpen,
  PurchaseList: () => import('./PurchaseList/PurchaseList.vue'),
  AlwaysBuysList: () => import('./AlwaysBuysList/AlwaysBuysList.vue'),
  BrandList: () => import('./BrandList/BrandList.vue'),
  BrandMoreList: () => import('./BrandMoreList/BrandMoreList.vue'),
  FactoryList: () => import('./FactoryList/FactoryList.vue'),
  FactoryMoreList: () => import('./FactoryMoreList/FactoryMoreList.vue'),
  NewProductList: () => import('./NewProductList/NewProductList.vue'),
  TrialProduct: () => import('./TrialProduct/TrialProduct.vue'),
  CombinedMedicationList: () => import('./CombinedMedicationList/CombinedMedicationList.vue'),
  CombinedDetails: () => import('./CombinedDetails/CombinedDetails.vue'),
  CombinedList: () => import('./CombinedList/CombinedList.vue'),
  CombianceDrug: () => import('./CombianceDrug/CombianceDrug.vue'),
  MyCollection: () => import('./MyCollection/MyCollection.vue'),
  NewGoodsCollect: () => import('./NewGoodsCollect/NewGoodsCollect.vue'),
  NewGoodsCollectForm: () => import('./NewGoodsCollectForm/NewGoodsCollectForm.vue'),
  CategoryGoods: notOpen,
} satisfies ScreenTable
