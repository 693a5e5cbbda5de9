/*
 * Makes the pages of the other partners, from the sales order site to the help centre. Each entry
 * is a function that returns a finished page from the common template, mostly out of `info` blocks
 * and `teller` buttons. The draw and the scanner bring a script of their own, which works beside
 * the common `site.js` and finds its elements by id or class. Goods in the live room come from the
 * platform's catalogue, so their ids lead to goods that the app can open.
 */
import { goodsOf } from '../world/goods.ts'
import { html, site, teller } from './template.ts'

/**
 * Any number of points may follow, each a paragraph of its own; without them only title and text
 * remain.
 */
const info = (title: string, about: string, ...points: string[]) => html`
  <article>
    <h1>${title}</h1>
    <p>${about}</p>
    ${points.map(
      (point) => html`
        <p>· ${point}</p>
      `,
    )}
  </article>
`

/**
 * Read as three rows of three. The fifth entry is the middle field and not a prize: the light runs
 * around it.
 */
const prizes = [
  '电子血压计',
  '5 元返利金',
  '医用口罩',
  '谢谢参与',
  '抽奖',
  '20 元优惠券',
  '体温计',
  '2 元返利金',
  '棉签礼包',
]

/**
 * `ring` lists the outer fields clockwise. The light makes two full rounds of eight and then up to
 * seven steps more, each step waiting 6 ms longer than the one before, from 60 ms on. If `last` is
 * 19, it stops at `ring[3]`, which is field 5, the coupon for 20 元. The result is drawn in the
 * browser and reported to nobody, and the button stays disabled until the page is loaded again.
 */
const draw = `
const places = [...document.querySelectorAll('.prizes div')], result = document.querySelector('#result')
document.querySelector('#draw').onclick = ({ currentTarget }) => {
  currentTarget.disabled = true
  const ring = [0, 1, 2, 5, 8, 7, 6, 3], last = 16 + Math.floor(Math.random() * ring.length)
  const step = (at) => {
    places.forEach((place, index) => place.classList.toggle('lit', index === ring[at % ring.length]))
    if (at < last) return setTimeout(step, 60 + at * 6, at + 1)
    result.textContent = '抽中：' + places[ring[at % ring.length]].textContent
  }
  step(0)
}`

/**
 * Asks the app to scan and shows what it sends back. It wraps the `apiready` of `site.js`, so that
 * script has to run first, and `ready()` must be called or the parameters and the back key would
 * not be set up. Outside the app a tap does nothing.
 */
const scan = `
document.querySelector('#scan').onclick = () => window.phone && phone.sendAppEvent('get_scan', {})
const ready = window.apiready
window.apiready = () => {
  ready()
  phone.listenAppEvent('return_scan', ({ result }) => { document.querySelector('#code').textContent = result })
}`

/** Goods on show in the live room. A tap leads to an address that the app knows to read. */
const shown = () =>
  goodsOf('1001')
    .filter(({ stock }) => stock > 0)
    .slice(0, 6)
    .map(
      ({ id, name, packSize, price }) => html`
        <a class="card goods" href="/partner/live/goods?goodsId=${id}">
          <img src="/pictures/goods/${id}.svg" alt="" />
          <span>
            ${name}
            <br />
            <small>${packSize}</small>
          </span>
          <b>¥${price.toFixed(2)}</b>
        </a>
      `,
    )

/**
 * The keys are paths below `/partner/`. Elements with `data-param` are filled by `site.js` from
 * the address and from what the app opened the page with, and show a dash if the value is missing.
 */
export const sites = {
  'sales-order': () =>
    site({
      title: '代客下单',
      leaving: 'customerOrderH5Close',
      body: html`
        <div class="card">
          <dl>
            <dt>业务员</dt>
            <dd data-param="userAccount"></dd>
            <dt>岗位</dt>
            <dd data-param="post"></dd>
            <dt>所属平台</dt>
            <dd data-param="appName"></dd>
          </dl>
        </div>
        ${info('业务员下单网站', '业务员在这里选择客户，并代客户提交订单。')}${teller('退出', 'customerOrderH5Close', {}, 'plain')}
      `,
    }),
  insurance: () =>
    site({
      title: '医疗责任保险',
      accent: '#c46a17',
      body: html`
        ${info('诊所医疗责任保险', '为诊疗过程中的意外与过失提供保障。', '每次事故赔偿限额 20 万元', '累计赔偿限额 100 万元', '含法律费用补偿')}
        <div class="card">
          <dl>
            <dt>保险期间</dt>
            <dd>1 年</dd>
            <dt>保费</dt>
            <dd>680 元 / 年起</dd>
            <dt>咨询电话</dt>
            <dd>400-000-0000</dd>
          </dl>
        </div>
      `,
    }),
  'lucky-draw': (url: URL) => {
    // Accepts the name in any spelling of capitals, such as `orderId` or `OrderID`, and takes the
    // first. Without an order the button that leads to it is left out.
    const order = [...url.searchParams].find(([name]) => name.toLowerCase() === 'orderid')?.[1]
    return site({
      title: '幸运抽奖',
      accent: '#f0642d',
      script: draw,
      body: html`
        <div class="card prizes">
          ${prizes.map(
            (prize) => html`
              <div>${prize}</div>
            `,
          )}
        </div>
        <p id="result" class="note" role="status">示例活动，奖品不会真实发放</p>
        <button type="button" id="draw" class="main">立即抽奖</button>
        ${order ? teller('查看订单', 'onClickLuckyDrawToOrderDetail', { orderId: order }, 'plain') : undefined}
        ${teller('去选购商品', 'onClickLuckyDrawToProductList', {}, 'plain')}
      `,
    })
  },
  // The links here are signals to the app, which reads the goods or the coupon from the address.
  // The two pages below only say that something is being opened.
  live: () =>
    site({
      title: '直播间',
      body: html`
        <div class="screen">直播中 · 换季用药专场</div>
        <a class="card" href="/partner/live/GetCoupons?goodsId=1001">领取直播间优惠券</a>
        ${shown()}
      `,
    }),
  'live/goods': () =>
    site({
      title: '直播间',
      body: html`
        <p>正在打开商品…</p>
      `,
    }),
  'live/GetCoupons': () =>
    site({
      title: '直播间',
      body: html`
        <p>正在打开优惠券…</p>
      `,
    }),
  // The script looks for the ids `scan` and `code`, so they have to change together with it.
  poct: () =>
    site({
      title: '即时检验',
      accent: '#0b8f7f',
      leaving: 'poct_closed',
      script: scan,
      body: html`
        ${info('即时检验服务', '指尖血检测，15 分钟出结果。', '血常规五分类', 'C 反应蛋白', '糖化血红蛋白')}
        <div class="card">
          <dl>
            <dt>试剂条码</dt>
            <dd id="code">未扫描</dd>
          </dl>
        </div>
        <button type="button" id="scan" class="main">扫描试剂</button>
      `,
    }),
  granules: () =>
    site({
      title: '中药配方颗粒',
      accent: '#8a5a2b',
      leaving: 'closeChnMedicinePageEvt',
      body: info(
        '中药配方颗粒',
        '一人一方，按剂调配，次日送达。',
        '支持 600 余味配方颗粒',
        '处方由执业中药师审核',
        '每剂独立包装',
      ),
    }),
  // The button sends `shopClose` to the app; in a plain browser `site.js` goes back in the history
  // or closes the window instead.
  mall: () =>
    site({
      title: 'Kavemi商城',
      accent: '#2b6be6',
      body: html`
        <div class="card">
          <dl>
            <dt>账号</dt>
            <dd data-param="account"></dd>
          </dl>
        </div>
        ${info('诊所设备租赁', '血压计、雾化器、心电图机，按月租用。', '免押金', '上门安装与维护')}${teller('返回商城首页', 'shopClose', {}, 'plain')}
      `,
    }),
  'old-shop': () =>
    site({
      title: '历史商城',
      leaving: '',
      body: info('历史商城', '这里保留您在旧系统中的订单，可继续申请开票。', '近两年没有待开票的订单'),
    }),
  'old-orders': () =>
    site({
      title: '历史订单',
      leaving: '',
      body: info('历史订单', '这里保留您在旧系统中的订单与账户流水。', '没有更早的记录'),
    }),
  documents: () =>
    site({
      title: '资料下载',
      body: info('首营资料下载', '请在电脑浏览器中打开本页面下载。', '链接在分享后 24 小时内有效'),
    }),
  download: () =>
    site({
      title: '下载应用',
      body: info('Muvora', '药品采购，正品保障，次日送达。', '支持 Android 8 与 iOS 13 及以上系统'),
    }),
  // Uses `info` with the question as the title and the answer as the text, so one more question is
  // one more call.
  help: () =>
    site({
      title: '帮助中心',
      accent: '#0b8f7f',
      body: html`
        ${info('远程处方怎么开？', '在首页进入“处方服务”，填写患者信息，医生会在 10 分钟内接诊。')}${info('处方可以修改吗？', '审核前可以撤回重填，审核后请联系医生重新开具。')}
        ${info('联系客服', '电话 400-000-0000，每日 8:30 至 18:00。')}
      `,
    }),
}
