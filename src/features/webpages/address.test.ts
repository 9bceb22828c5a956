/*
 * Checks how the type of a query picks the address: a page the app knows gets the visitor's
 * encoded data, anything else falls back to an address from the query.
 */
import { expect, test } from 'vitest'
import { webAddress } from './address'

/**
 * The `&` in the name would split the query if it weren't encoded.
 */
const who = {
  token: 't0ken',
  id: '7',
  supplierId: '80',
  domainAccount: 'wt01',
  name: '李&雷',
  deptName: '',
}
test.each([
  [
    { type: '内部任务' },
    '/h5-wtp/#/module/neibu?token=t0ken&account=wt01&name=%E6%9D%8E%26%E9%9B%B7&deptName=',
  ],
  [{ type: '内部任务详情', id: '12' }, '/h5-wtp/#/module/serviceOrder?token=t0ken&id=12'],
  [{ type: '知行阁' }, '/zhixing/index.html#?token=t0ken&account=wt01&source=APP'],
  [{ type: '途匠', url: 'https://pay.example/sign?ticket=a%26b' }, 'https://pay.example/sign?ticket=a%26b'],
  [{ type: '物流详情', logisticUrl: 'https://track.example/1' }, 'https://track.example/1'],
  [{ url: 'https://files.example/' }, 'https://files.example/'],
])('%o shows %s', (query, address) => {
  expect(webAddress(query, who)).toBe(address)
})
