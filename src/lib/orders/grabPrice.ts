/**
 * What an order from the pool costs the maker when somebody takes it who is to get `individualPrice` of it:
 * with his fee, the tax on both and the surcharge on the tax. Only framework prices are worked out so.
 */
export function grabPrice(individualPrice: number, taskName: string, priceMode: string): number {
  if (!individualPrice || priceMode !== '20') return 0
  const withFee = individualPrice * 1.02
  const tax = taskName === '安装' ? (withFee / 0.9892) * 0.09 : (withFee / 0.9928) * 0.06
  return Math.round((withFee + tax * 1.12) * 100) / 100
}
