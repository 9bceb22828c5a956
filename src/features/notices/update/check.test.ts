/*
 * Runs the check twice against a server that announces a forced 99.0, first without and then with
 * a downloaded build. The order matters: once `update.open` is true, `checkVersion` returns at
 * once.
 */
import { expect, it, vi } from 'vitest'
import { checkVersion, confirm, update } from './check'

/**
 * Hoisted, because vitest moves the mocks above the imports and their factories read it.
 */
const phone = vi.hoisted(() => ({ has: false, started: 0 }))
vi.mock('@/platform/desk', async (load) => ({ ...(await load<object>()), atDesk: false }))
vi.mock('@/platform/offline', () => ({
  hasNewVersion: async () => phone.has,
  startAnew: async () => void phone.started++,
}))
vi.mock('@/platform/feedback/over', () => ({ overApp: () => async () => {} }))
vi.mock('@/api/accounts', () => ({
  getversion: async () => ({
    ok: true,
    data: { version: '99.0', isForceedupdate: '1', content: '', url: '' },
  }),
}))

it("a forced update locks nobody out whose phone hasn't downloaded the new version", async () => {
  await checkVersion()
  expect(update.open).toBe(false)

  phone.has = true
  await checkVersion()
  expect(update).toMatchObject({ open: true, forced: true })
  await confirm()
  expect(phone.started).toBe(1)
})
