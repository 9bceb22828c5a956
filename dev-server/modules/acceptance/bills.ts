import { createHash } from 'node:crypto'
import { answersOf, isAnswered, isTold } from '../../../src/api/records/bill'
import type { AcceptanceBill, BillRow, BillSection, NewBill } from '../../../src/api/records/acceptance'
import { date } from '../../../src/lib/date'
import { now } from '../../clock'
import { refuse } from '../../on'
import { collection } from '../../store'
import type { User } from '../../who'
import { fileAt, mayOpen, storeFile } from '../files'
import { projectOf, siteOf, type Order } from '../orders/model'
import { bind, draw, type Paper } from './draw'
import { belongsTo, BILL, putBill } from './model'
import { newBill, toldSections } from './sections'

/** The acceptance bill of an order. Pictures and signatures are stored by their file codes. */
interface Bill {
  id: string
  /** Without the sections that are filled in from other records. */
  sections: BillSection[]
  engineerSign: string
  userSign: string
  /** The answers at the time of the customer's signature. */
  signed: string
  /** The drawn documents, the newest last. The customer can open each, while it still shows the current answers. */
  papers: Document[]
  /** The file code of the submitted document. */
  submitted: string
}

interface Document {
  code: string
  /** The file codes of its pages, as pictures. */
  pages: string[]
  shows: string
  answers: string
}

const bills = collection<Bill>('bills')

export const billOf = (order: Order): Bill =>
  bills.get(order.orderCode) ??
  bills.add({
    id: order.orderCode,
    sections: newBill(order),
    engineerSign: '',
    userSign: '',
    signed: '',
    papers: [],
    submitted: '',
  })

const whole = (order: Order) => [...billOf(order).sections, ...toldSections(order)]
/**
 * The answers to which the customer agrees. Photos of the work aren't part of that, since they may arrive after he has
 * signed.
 */
const answersNow = (order: Order) =>
  answersOf(
    whole(order).filter(({ name }) => name !== 'SOP'),
    true,
  )

/** The customer's signature; empty if an answer has changed since, because he must then sign again. */
export function customerSign(order: Order): string {
  const { userSign, signed } = billOf(order)
  return userSign && signed === answersNow(order) ? userSign : ''
}

// ---- Data from the phone ----

function pictureCode(address: unknown, user: User): string {
  const file = typeof address === 'string' ? fileAt(address) : undefined
  if (!file?.type.startsWith('image/') || !mayOpen(file, user.id)) refuse('图片无法读取，请重新上传')
  return file.attachCode
}

const MOST_ROWS = 200
const MOST_WORDS = 2000
const textOf = (value: unknown) => String(value ?? '').slice(0, MOST_WORDS)

function rowFrom(given: BillRow, { fields }: BillSection, user: User): BillRow {
  const row: BillRow = {}
  for (const [key, value] of Object.entries(given))
    if (['string', 'boolean'].includes(typeof value))
      row[key] = typeof value === 'string' ? textOf(value) : value
  for (const field of fields.filter(isAnswered)) {
    const list = [given[field.value] ?? []].flat().filter((one) => one !== '')
    if (field.type === 'upload') row[field.value] = list.map((one) => pictureCode(one, user))
    else if (field.type === 'multi') row[field.value] = list.map(textOf)
    else row[field.value] = textOf(list[0])
  }
  return row
}

/** Only the answers are taken from the phone, not the questions. */
function sectionsFrom(content: string, order: Order, user: User): BillSection[] {
  let sent: unknown
  try {
    sent = JSON.parse(content)
  } catch {
    refuse('验收单内容无法识别')
  }
  if (!Array.isArray(sent)) refuse('验收单内容无法识别')
  return billOf(order).sections.map((section) => {
    const given = (sent as Partial<BillSection>[]).find((one) => one?.name === section.name)
    if (!Array.isArray(given?.values)) return section
    if (given.values.length > MOST_ROWS) refuse(`“${section.name}”最多${MOST_ROWS}项`)
    return { ...section, values: given.values.map((row) => rowFrom(row ?? {}, section, user)) }
  })
}

export type SentBill = Omit<NewBill, 'orderCode'>

function take(order: Order, sent: SentBill, user: User): void {
  const sections = sectionsFrom(sent.content, order, user)
  const engineer = sent.engineerSign && pictureCode(sent.engineerSign, user)
  const customer = sent.userSign && pictureCode(sent.userSign, user)
  const bill = billOf(order)
  bill.sections = sections
  // Keeps the customer's signature if he has signed by his link meanwhile.
  if (engineer && engineer !== bill.engineerSign) {
    belongsTo(engineer, order)
    bill.engineerSign = engineer
  }
  if (customer && customer !== bill.userSign) sign(order, customer)
}

export function sign(order: Order, code: string): void {
  belongsTo(code, order)
  Object.assign(billOf(order), { userSign: code, signed: answersNow(order) })
}

/** "修改电子验收单": the customer must sign again, but not the engineer. */
export function clearSign(order: Order): void {
  Object.assign(billOf(order), { userSign: '', signed: '' })
}

// ---- The document ----

export const paperOf = (order: Order, name: string, phone: string, engineer: string): Paper => {
  const { networkName, area, address } = siteOf(order)
  return {
    title: '电子验收单',
    facts: [
      ['项目名称', projectOf(order).projectName],
      ['网点名称', networkName],
      ['服务地址', area.join('') + address],
      ['现场联系人', name],
      ['现场联系电话', phone],
      ['服务单号', order.orderCode],
      ['日期', date(now(), 'yyyy-MM-dd')],
    ],
    sections: whole(order),
    signs: [
      { who: '工程师签名', code: engineer },
      { who: '用户签名', code: customerSign(order) },
    ],
  }
}

/** Draws the bill as a document, or answers the existing one if nothing has changed. */
async function drawn(order: Order, sent: SentBill, user: User): Promise<Document> {
  const { endUserContact, endUserPhone, engineerSign } = sent
  const paper = paperOf(order, endUserContact, endUserPhone, engineerSign && billOf(order).engineerSign)
  const shows = createHash('sha1').update(JSON.stringify(paper)).digest('hex')
  const answers = answersNow(order)
  const before = billOf(order).papers.find((one) => one.shows === shows)
  if (before) return before
  const pictures = await draw(paper)
  const keep = (name: string, bytes: Uint8Array) => {
    const { attachCode } = storeFile({ name, bytes, owner: user.id, keeper: BILL })
    belongsTo(attachCode, order)
    return attachCode
  }
  const pages = pictures.map((bytes, index) => keep(`电子验收单-第${index + 1}页.jpg`, bytes))
  const document = { code: keep('电子验收单.pdf', await bind(pictures)), pages, shows, answers }
  const bill = billOf(order)
  bill.papers = [...bill.papers.slice(-19), document]
  return document
}

/** Stores the bill and answers the file code of its document. */
export async function update(order: Order, sent: SentBill, user: User): Promise<string> {
  take(order, sent, user)
  return (await drawn(order, sent, user)).code
}

/** "提交验收单": the pages of the bill become files of the acceptance. Submitting it again changes nothing. */
export async function submit(order: Order, sent: SentBill, user: User): Promise<void> {
  take(order, sent, user)
  if (!sent.engineerSign) refuse('请工程师签名确认')
  if (!customerSign(order)) refuse('验收单内容已修改，请用户重新签名确认')
  const { code, pages } = await drawn(order, sent, user)
  const bill = billOf(order)
  if (bill.submitted === code) return
  putBill(order, pages)
  bill.submitted = code
}

/** The bill that belongs to a document, and whether the document is still up to date. */
export function billByCode(order: Order | undefined, code: string) {
  const document = order && bills.get(order.orderCode)?.papers.find((one) => one.code === code)
  return document && { pages: document.pages, current: document.answers === answersNow(order) }
}

// ---- Data for the phone ----

export function billFor(order: Order, addressOf: (code: string) => string): AcceptanceBill {
  const { networkName, area, address, contact, contactTel } = siteOf(order)
  const shown = (section: BillSection): BillSection => ({
    ...section,
    values: section.values.map((row) => ({
      ...row,
      ...Object.fromEntries(
        section.fields
          .filter(({ type }) => type === 'upload')
          .map(({ value }) => [value, ((row[value] ?? []) as string[]).map(addressOf)]),
      ),
    })),
  })
  const itemList = whole(order).map((section) => (isTold(section) ? section : shown(section)))
  const { engineerSign } = billOf(order)
  const userSign = customerSign(order)
  return {
    orderCode: order.orderCode,
    projectName: projectOf(order).projectName,
    networkName,
    endUserAddress: area.join('') + address,
    endUserContact: contact,
    endUserPhone: contactTel,
    content: JSON.stringify({ itemList }),
    engineerSign: engineerSign && addressOf(engineerSign),
    userSign: userSign && addressOf(userSign),
  }
}
