/*
 * Brings nine invoices for one settlement from upload to payment, refused twice on the way. The
 * server supplies the PDF files and plays the office that refuses, approves and pays, while the
 * phone is restarted and loses answers in between. The settlement number read from the first card
 * ties it together: it names the files, opens the page again and tells the server which record is
 * meant.
 */
import { expect } from 'vitest'
import { replyinvoice } from '../src/api/finance'
import { journey } from './journey'

journey(
  'nine invoices outlive the end of the app, come back, are mended and paid',
  async ({ phone, server }) => {
    const project = /云栖里商业广场安防改造一期/
    // A function, so the card is looked up anew after the app was restarted.
    const card = () => phone.page.getByRole('article').filter({ hasText: project, visible: true }).first()
    const open = async () => {
      await phone.tap(/^待开票/)
      await card().waitFor()
    }
    await phone.logIn('00')
    await open()
    // The s flag lets the dot run over line breaks, and the amount is taken after the last ¥.
    // Decimals are left out: ¥1,234.00 gives 1,234, and without its comma 1234.
    const [, settlement = '', written = ''] = /单号：(\w+).*¥([\d,]+)/s.exec((await card().textContent())!)!
    const amount = written.replace(',', '')
    const show = () => phone.tap(`结算单号：${settlement}`)
    await show()

    const pdf = async (kind: string, index: number) => {
      const reply = await fetch(`${server.url}/dev/invoice/${settlement}/${kind}/${index}of9`)
      expect(reply.ok).toBe(true)
      const buffer = Buffer.from(await reply.arrayBuffer())
      return { name: `发票${index}.pdf`, mimeType: 'application/pdf', buffer }
    }
    // The first eight files are of the fitting kind, the ninth is unreadable and has to be filled
    // in by hand.
    const files = await Promise.all(
      Array.from({ length: 9 }, (_, at) => pdf(at < 8 ? 'fitting' : 'unreadable', at + 1)),
    )
    // The wait begins before the tap, or the chooser could open unnoticed.
    const chooser = phone.page.waitForEvent('filechooser')
    await phone.tap('一键上传')
    await (await chooser).setFiles(files)
    await phone.sees(/^发票 9$/)
    await phone.sees('没有识别出发票信息，请填写发票号和金额')
    // Index 7 is the eighth invoice, the last that can be read.
    await expect.poll(() => phone.page.getByPlaceholder('请输入发票号').nth(7).inputValue()).toMatch(/\d{10}/)

    await phone.start()
    await open()
    await show()
    await phone.sees(/^发票 9$/)
    expect(await phone.field('请输入发票号').inputValue()).toBe('')
    await phone.tap('提交')
    await phone.sees('请填写完整发票信息')
    // Reckoned in cents, so that nothing is lost in rounding. For 1000 a part is 11111 cents;
    // eight make 88888, and the ninth gets the remaining 11112, typed as 111.12.
    const part = Math.floor((Number(amount) * 100) / 9)
    await phone.type('请输入发票号', '26332000000000009009')
    await phone.type('请输入发票金额', ((Number(amount) * 100 - 8 * part) / 100).toFixed(2))
    await phone.losesAnswer(replyinvoice)
    await phone.tap('提交')
    await expect.poll(() => server.heard('replyinvoice')).toHaveLength(1)
    await phone.tap('提交')
    await phone.sees('提交成功')
    await phone.isAt('pages/page/bill/index')

    await server.turn('step', { step: 'refuseInvoice', record: settlement, reason: '第九张发票号有误' })
    await phone.back()
    await open()
    await show()
    await phone.sees('审批退回：第九张发票号有误')
    expect(await phone.field('请输入发票号').inputValue()).toBe('26332000000000009009')
    await phone.type('请输入发票号', '26332000000000009009x')
    await phone.losesAnswer(replyinvoice)
    await phone.tap('提交')
    // The lost one, its repeat and this make three.
    await expect.poll(() => server.heard('replyinvoice')).toHaveLength(3)

    // It came back before he heard that it had arrived: what he hands in now is another try.
    await server.turn('step', { step: 'refuseInvoice', record: settlement, reason: '发票号多一位' })
    await phone.start()
    await open()
    await show()
    await phone.sees('审批退回：发票号多一位')
    await phone.type('请输入发票号', '26332000000000009010')
    await phone.tap('提交')
    await phone.sees('提交成功')
    await phone.isAt('pages/page/bill/index')
    // Approval comes before payment, and the phone looks again after both.
    for (const step of ['approveInvoice', 'pay']) await server.turn('step', { step, record: settlement })

    await phone.back()
    await phone.tap('结算单')
    await phone.sees(settlement)
    await show()
    await phone.sees('结算单详情-付款完成')
    await phone.sees('26332000000000009010')
  },
  150,
)
