/*
 * Shows and hides one shared reactive state, with a timer that hides it if nobody else does. Shows
 * are not counted: each restarts the timer, and a single hide ends them all.
 */
import { reactive, type CSSProperties } from 'vue'

export type LoadingType = 'muv' | 'dorv' | 'custom' | (string & {})
export interface LoadingOptions {
  type?: LoadingType
  isShowMask?: boolean
  duration?: number
  customStyle?: CSSProperties
}

const LIMIT = 15_000
let hideLater: ReturnType<typeof setTimeout> | undefined

/** The one indicator of the app; `QivLoading` draws it. Whoever calls last decides. */
export const loadingState = reactive({
  visible: false,
  type: 'muv' as LoadingType,
  isShowMask: false,
  customStyle: undefined as CSSProperties | undefined,
})

export const $loading = {
  show(options?: LoadingOptions) {
    if (options) {
      const { customStyle } = options
      // Checked before anything is written, so a refused call leaves both the state and a running
      // timer untouched.
      if (customStyle && (typeof customStyle !== 'object' || Array.isArray(customStyle)))
        throw new Error('customStyle 参数必须为合法的style对象')
      loadingState.type = options.type || 'muv'
      loadingState.isShowMask = options.isShowMask ?? false
      // Unlike type and mask, the style of an earlier show stays when the options bring none.
      if (customStyle) loadingState.customStyle = customStyle
    }
    loadingState.visible = true
    clearTimeout(hideLater)
    hideLater = setTimeout(() => {
      loadingState.visible = false
    }, options?.duration || LIMIT)
  },
  hide() {
    clearTimeout(hideLater)
    loadingState.visible = false
  },
}
