import { defineAsyncComponent, type App, type Component } from 'vue'

type Loader = () => Promise<{ default: Component }>

const components: Record<string, Loader> = {
  QivScroll: () => import('./QivScroll/QivScroll.vue'),
  QivEmptyControl: () => import('./QivEmptyControl/QivEmptyControl.vue'),
  QivStrongTxt: () => import('./QivStrongTxt/QivStrongTxt.vue'),
  QivUploader: () => import('./QivUploader/QivUploader.vue'),
  QivUploadPic: () => import('./QivUploadPic/QivUploadPic.vue'),
  QivSearchBar: () => import('./QivSearchBar/QivSearchBar.vue'),
  QivNav: () => import('./QivNav/QivNav.vue'),
  QivLayout: () => import('./QivLayout/QivLayout.vue'),
  QivPopUp: () => import('./QivPopUp/QivPopUp.vue'),
  QivSkeleton: () => import('./QivSkeleton/QivSkeleton.vue'),
  QivVirtuallyList: () => import('./QivVirtuallyList/QivVirtuallyList.vue'),
  QivRecycleScroller: () => import('./QivRecycleScroller/QivRecycleScroller.vue'),
  QivDynamicScroller: () => import('./QivDynamicScroller/QivDynamicScroller.vue'),
  QivDynamicScrollerItem: () => import('./QivDynamicScrollerItem/QivDynamicScrollerItem.vue'),
}

/** These two are drawn once for the whole app, by `App`; as tags they show nothing. */
const nothing = () => null

/** Tags that are written out are found when the app is built; this is for names that are known only as it runs. */
export function installKit(app: App) {
  for (const [name, load] of Object.entries(components)) app.component(name, defineAsyncComponent(load))
  app.component('QivLoading', nothing).component('QivFrame', nothing)
}
