export const mine = {
  Msg: () => import('./Msg/Msg.vue'),
  MsgInfo: () => import('./MsgInfo/MsgInfo.vue'),
}
