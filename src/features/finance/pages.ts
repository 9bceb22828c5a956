/*
 * Maps the addresses of the finance pages to their components. Each import sits in a function, so
 * a component is loaded only when that function is called.
 */
import type { Pages } from '@/platform/pages'

/**
 * Addresses whose pages take a query appear again in `PageQueries` in declarations.ts, so a
 * changed address has to be changed there too.
 */
export default {
  'pages/page/bill/index': () => import('./pages/WaitingSettlements.vue'),
  'pages/page/bill/submitBill': () => import('./pages/ProjectInvoice.vue'),
  'pages/page/bill/prodAndSellSmBill': () => import('./pages/JointInvoice.vue'),
  'pages/page/bill/billInfo': () => import('./pages/InvoiceTitle.vue'),
  'pages/page/bill/billAdress': () => import('./pages/AddressTable.vue'),
  'pages/page/bill/servicelistDetail': () => import('./pages/SettledOrders.vue'),
  'pages/page/bill/settlementOrder': () => import('./pages/Settlements.vue'),
  'pages/page/bill/settlementOrderDetail': () => import('./pages/SettlementDetail.vue'),
  'pages/page/seal/list': () => import('./pages/Contracts.vue'),
  'pages/page/economicData/economicData': () => import('./pages/DataBoard.vue'),
  'pages/page/economicData/exportRecord': () => import('./pages/ExportedFiles.vue'),
} satisfies Pages
