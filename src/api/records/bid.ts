/** An invitation to name a price for a project's services, as its list shows it. */
export interface Bid {
  id: string
  /** "40": decided. */
  state: string
  stateName: string
  projectName: string
  networkName: string
  /** "2": several demands at once, named by `demandNetworkNameJoint`. */
  deliveryType: string
  demandNetworkNameJoint?: string
  bidStartTime: string
}

/**
 * The state of a bid: 0 not begun, 1 begun, 2 a round is open, 3 its price is submitted, 4 the rounds are over, 5
 * under review, 6 lost, 7 won, 8 cancelled.
 */
export type Progress = 0 | 1 | 2 | 3 | 4 | 5 | 6 | 7 | 8

/** A closed round; without a price where the provider named none. */
export interface PastRound {
  quoteRound: number
  quoteAmount?: number
  rank?: number
}

export interface BidDetail {
  progress?: Progress
  process: string
  projectName: string
  networkName: string
  bidStartTime: string
  /** From which the prices go down, in yuan. */
  firstQuoteAmount: number
  /** Whole seconds left in the open round. */
  subTime?: number
  roundPriceList?: PastRound[]
  currentQuotaRound?: { id: string; quoteRound: number; quoteAmount?: number }
  finalQuotaRound?: Omit<PastRound, 'quoteRound'>
  result?: string
  supplierName?: string
  approveTime?: string
  /** Why it came to nothing: 1 too few bidders; else the prices. */
  failSidType?: number
}
