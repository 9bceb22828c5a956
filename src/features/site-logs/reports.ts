import { addReportKinds } from '@/features/order'

// The forms import this module, and so does the code that prefetches orders after each start.
addReportKinds({
  scheduleProblem: () => import('./problemReport'),
  repair: () => import('./repairs/report'),
})
