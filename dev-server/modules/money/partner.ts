/*
 * Serves two fixed web pages, one on how an engineer's income is taxed and one with ready answers
 * about withdrawals. `webPage` builds both from a title and a body, and no data of the wallet is
 * read. The tax figures are plain text, so they don't follow a change of the calculation
 * elsewhere.
 */
import { web } from '../../web'
import { webPage } from '../webpages'

/** The web pages of the payroll partner. */
web.get('/partner/tax', (context) =>
  context.html(
    webPage({
      title: '工程师如何计税',
      body: `<section><h1>连续劳务新政：工程师如何计税</h1><small>计税方式与汇算清缴说明</small></section>
<section><h2>一、按什么计税</h2><p>平台结算给您的收入属于劳务报酬所得。每笔收入先减除20%的费用，余下的80%计入您的年度综合所得。</p></section>
<section><h2>二、扣多少</h2><p>按本年累计收入计算：累计不超过36000元的部分按3%，超过36000元至144000元的部分按10%，更高部分依次递增。每次提现只扣本次新增的税额。</p>
<p>例：本年第一次提现1000元，计税收入800元，代扣24元，到账976元。</p></section>
<section><h2>三、多扣了怎么办</h2><p>次年3月1日至6月30日，在【个人所得税】App办理年度汇算清缴，全年多退少补。</p></section>`,
    }),
  ),
)

// The script runs in the browser and can't reach this module's values. It makes one button for
// each key of `ANSWERS`, so a new question needs only a new entry there.
web.get('/partner/payroll', (context) =>
  context.html(
    webPage({
      title: '专属客服',
      body: `<section><h1>您好，请问想了解什么？</h1><div id="asks"></div></section><section id="answer" hidden></section>`,
      script: `const ANSWERS = {
  '提现多久到账？': '一般一个工作日内到账，遇周末和节假日顺延。',
  '为什么扣了个税？': '自2026年11月19日起，个人所得税由我方代扣代缴，可在次年汇算清缴时多退少补。',
  '提现失败怎么办？': '请核对收款账号是否为您本人名下的账户。失败的金额已退回钱包，更正后可重新提现。',
}
const [asks, answer] = ['#asks', '#answer'].map((one) => document.querySelector(one))
for (const ask of Object.keys(ANSWERS)) {
  const button = document.createElement('button')
  Object.assign(button, { textContent: ask, className: 'wide' })
  button.style.marginTop = '8px'
  button.onclick = () => { answer.hidden = false; answer.textContent = ANSWERS[ask] }
  asks.append(button)
}`,
    }),
  ),
)
