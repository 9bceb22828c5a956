/**
 * The maker's cost of an order from the pool whose engineer gets `individualPrice`: with his fee, the tax on both,
 * and the surcharge on the tax. Only framework prices are calculated so.
 */
export function grabPrice(individualPrice: number, taskName: string, priceMode: string): number {
  if (!individualPrice || priceMode !== '20') return 0
  const withFee = individualPrice * 1.02
  const tax = taskName === '安装' ? (withFee / 0.9892) * 0.09 : (withFee / 0.9928) * 0.06
  return Math.round((withFee + tax * 1.12) * 100) / 100
}

interface Line {
  price: number
  expectNum: number
  expectTotal?: number | null
}
interface Offer {
  taskTypeName: string
  businessType?: string
  pieceNum?: number | null
  mustServiceProjectQuota?: string
  serviceProjectQuotaType?: string
  dispatchWtpListDTOS?: Line[] | null
  dispatchWtpListGroups?: { dispatchWtpListDTOS: Line[] }[] | null
  copyDispatchWtpListGroups?: { dispatchWtpListDTOS: Line[] }[] | null
  individualPrice?: number | string | null
  priceMode?: string
  arriveTimeRequire?: string | null
  finishTimeRequire?: string | null
}

const QUOTED = ['维护', '安装', '支持']
const withTotals = (lines: Line[] | null | undefined) =>
  (lines ?? []).map((line) => ({ ...line, expectTotal: line.expectTotal ?? line.price * line.expectNum }))

/** An order of the pool with the price at which it is taken: payment, tax and total cost. */
export function pricedOffer<O extends Offer>(offer: O) {
  const { arriveTimeRequire, finishTimeRequire, serviceProjectQuotaType: type, ...rest } = offer
  const lines = withTotals(offer.dispatchWtpListDTOS)
  const groups = (offer.dispatchWtpListGroups ?? []).map((group) => ({
    ...group,
    dispatchWtpListDTOS: withTotals(group.dispatchWtpListDTOS),
  }))
  let { individualPrice } = offer
  const byList = offer.mustServiceProjectQuota === '1' && QUOTED.includes(offer.taskTypeName)
  if (byList && type === '2') {
    const grouped = !!offer.copyDispatchWtpListGroups?.length
    const counted = grouped ? groups.flatMap((group) => group.dispatchWtpListDTOS) : lines
    individualPrice = counted.reduce((sum, line) => sum + line.expectTotal, 0).toFixed(2)
  }
  const priceMode = offer.businessType === '08' || !type || type === '1' ? '10' : '20'
  const cost = grabPrice(Number(individualPrice ?? 0), offer.taskTypeName, priceMode)
  return {
    ...rest,
    serviceProjectQuotaType: type,
    arriveTime: arriveTimeRequire,
    finishTime: finishTimeRequire,
    pieceNum: offer.pieceNum ?? 0,
    dispatchWtpListDTOS: lines,
    dispatchWtpListGroups: byList && type !== '2' ? [] : groups,
    individualPrice,
    priceMode,
    taxRate: offer.taskTypeName === '安装' ? '9%' : '6%',
    dispatchCost: cost && cost.toFixed(2),
  }
}
