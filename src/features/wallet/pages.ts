import type { Pages } from '@/platform/pages'

export default {
  'pages/page/personal/wallet/wallet': () => import('./pages/Wallet.vue'),
  'pages/page/personal/wallet/allDetail': () => import('./pages/AmountRecords.vue'),
  'pages/page/personal/wallet/investDetail': () => import('./pages/WithdrawalDetail.vue'),
  'pages/page/personal/wallet/bindCard': () => import('./pages/BindCard.vue'),
  'pages/page/personal/deposit/deposit': () => import('./pages/Deposit.vue'),
  'pages/page/personal/deposit/pay': () => import('./pages/PayDeposit.vue'),
  'pages/page/personal/deposit/history': () => import('./pages/DepositHistory.vue'),
} satisfies Pages
