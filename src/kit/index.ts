import { defineAsyncComponent, type App, type Component } from 'vue'

const components = import.meta.glob<{ default: Component }>([
  './Qiv*/Qiv*.vue',
  '!./QivForm/QivButton.vue',
  './{Arrow,AliVodPlayer,CarAndTopButton,CommonPopup,NewNavBar,IDialog,INavBar,StrongTxt,IFile,ICoupon,Ladder}/*.vue',
])

/** These two are drawn once for the whole app, by `App`; as tags they show nothing. */
const nothing = () => null

/** Tags that are written out are found when the app is built; this is for names that are known only as it runs. */
export function installKit(app: App) {
  for (const [path, load] of Object.entries(components))
    app.component(path.replace(/^.*\/|\.vue$/g, ''), defineAsyncComponent(load))
  app.component('QivLoading', nothing).component('QivFrame', nothing)
}
