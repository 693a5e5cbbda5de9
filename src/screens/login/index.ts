/*
 * Maps the names of the sign-in screens to functions that load them. Each component is fetched
 * only when its function is called. The keys are the names that navigation uses, such as `NoStore`
 * or `SwitchAccount`, so renaming one means changing the calls to `_go` as well.
 */
import type { ScreenTable } from '@/shell/registry'

export const login = {
  Login: () => import('./Login/Login.vue'),
  DorvLogin: () => import('./DorvLogin/DorvLogin.vue'),
  Tzulogin: () => import('./Tzulogin/Tzulogin.vue'),
  Pyxlogin: () => import('./Pyxlogin/Pyxlogin.vue'),
  WeChatLogin: () => import('./WeChatLogin/WeChatLogin.vue'),
  SwitchAccount: () => import('./SwitchAccount/SwitchAccount.vue'),
  NoStore: () => import('./NoStore/NoStore.vue'),
  Register: () => import('./Register/Register.vue'),
  ChangePassword: () => import('./ChangePassword/ChangePassword.vue'),
  UpdatePassword: () => import('./UpdatePassword/UpdatePassword.vue'),
  WeChatBind: () => import('./WeChatBind/WeChatBind.vue'),
  DorvRegister: () => import('./DorvRegister/DorvRegister.vue'),
  FinishRegister: () => import('./FinishRegister/FinishRegister.vue'),
  LinkBloodPage: () => import('./LinkBloodPage/LinkBloodPage.vue'),
  LinkUrlPage: () => import('./LinkUrlPage/LinkUrlPage.vue'),
} satisfies ScreenTable
