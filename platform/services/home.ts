import { Raw, serve } from '../services.ts'
import { greetingOf } from '../world/home.ts'
import { storeOf } from '../world/stores.ts'

const winners = [
  '成都青羊**诊所',
  '绵阳涪城**大药房',
  '武汉洪山**门诊部',
  '长沙岳麓**药房',
  '杭州西湖**诊所',
  '广州天河**卫生室',
]
const prizes = ['电子血压计', '红外额温计', '门诊帆布袋', '50元采购券', '保温杯', '10元采购券']

const days = 7
const today = 3
const signInTask = {
  id: '8801',
  taskName: '七日签到',
  taskType: 2,
  taskDays: days,
  currentDay: today,
  signDays: today - 1,
  isCurrentDaySignIn: false,
  currentTaskName: '进入平台签到',
  awardDetails: Array.from({ length: days }, (_, index) => ({
    day: index + 1,
    isFinished: index + 1 < today,
    awardType: index === days - 1 ? 2 : 1,
    awardValue: index === days - 1 ? 5 : 10 + index * 5,
    taskName: '进入平台签到',
    linkType: 3,
  })),
}

serve({
  'GET /query/basics/customer-menu': () => ({ allGoods: true, purchasedGoods: true }),

  'GET /query/person/customer/customer-contact': ({ session }) => {
    const store = storeOf(session!.storeId)
    return {
      saleman: store && !session!.tourist ? { ...store.salesman, isLeader: false } : {},
      customerService: { id: '7101', customerServiceName: '平台客服', phoneNumber: '400-000-0000' },
    }
  },
  'GET /query/person/customer/is-show-dialog': ({ session }) => greetingOf(session!.storeId) === 'manager',
  'GET /query/signintask/signtask/pop-up': ({ session }) =>
    greetingOf(session!.storeId) === 'signIn' ? signInTask : null,

  'GET /query/commodity/variety/control/is-join-controlgroup': ({ session }) => !session!.tourist,
  /** 0: nothing to mend; else the kind of invoice whose data the review refused. */
  'GET /query/aftersale/customerinvoice/status': ({ session }) => ({
    invoiceType: storeOf(session!.storeId)?.origin === '20023' ? 1 : 0,
  }),

  'GET /query/person/externallottery/virtualwinners': () =>
    new Raw({
      success: true,
      isSuccess: true,
      code: 200,
      msg: '',
      data: {
        title: '去抽奖',
        link: '/partner/lucky-draw?from=home',
        virtualWinners: winners.map((customerName, index) => ({
          customerName,
          prizeLevel: index,
          prizeName: prizes[index],
          singleNumber: 1,
        })),
      },
    }),
})
