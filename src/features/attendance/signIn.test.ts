/*
 * Checks the rules of signing in without a page or a server: how the distance to the site becomes
 * a standing, what is reported as missing, and what data is sent. The table tests start from a
 * valid case and override single fields, so each row shows only what differs.
 */
import { expect, it } from 'vitest'
import type { Place } from '@/platform/location'
import { sayDistance, standingOf } from './range'
import { missingOf, needsInsurance, needsPhoto, signInRequest } from './signIn'

const site = { latitude: 31.27, longitude: 120.73 }
/** A place this many metres north of the site. */
const away = (metres: number, fix = true) => ({
  latitude: site.latitude + (metres / 6_371_000) * (180 / Math.PI),
  longitude: site.longitude,
  fix,
})

// With a range of 1 km, 999.9 m and 1000.1 m lie just on either side of the limit, so `away` needs
// practically the same earth radius as `distance`. Without a place the result is "lost" even where
// no range is set.
it.each([
  ['inside', { place: away(999.9) }],
  ['outside', { place: away(1000.1) }],
  ['lost', { place: away(10, false) }],
  ['lost', {}],
  ['searching', { searching: true }],
  ['lost', { signInRange: 0 }],
  ['free', { place: away(90_000), signInRange: 0 }],
  ['free', { site: undefined, place: away(90_000) }],
  ['free', { site: undefined, place: away(10, false) }],
])('is %s with %o', (state, given) => {
  // `given` is spread last, so a row with `site: undefined` really removes the default site.
  expect(standingOf({ signInRange: 1, site, ...given }).state).toBe(state)
})

it('rounds distances up', () => {
  // 1000.4 m is 100.04 steps of 10 m, rounded up to 101 and shown as 1.01; from 100 km on, whole
  // kilometres are shown.
  expect([12.2, 1000.4, 3049, 26_141, 1_234_567].map(sayDistance)).toEqual([
    '13米',
    '1.01公里',
    '3.05公里',
    '26.15公里',
    '1235公里',
  ])
})

/**
 * A sign-in with nothing missing: the user "7" is himself among the insured.
 */
const all = {
  standing: { state: 'inside', metres: 10 },
  signInRange: 1,
  photoNeeded: true,
  photo: 'sent',
  insuranceNeeded: true,
  insured: { array1: [], policyArray: [{ id: '7' }] },
  userId: '7',
  deviceNeeded: false,
} as unknown as Parameters<typeof missingOf>[0]

// The order of the expected messages counts, too: the place comes before the photo. User "8" finds
// somebody insured, but not himself, and so gets another message than with an empty list.
it.each([
  [{}, []],
  [
    { standing: { state: 'outside', metres: 3000 }, photo: 'none' },
    ['签到地址需在服务地址1公里范围内，超出范围将无法签到', '请上传集体照！'],
  ],
  [{ standing: { state: 'lost' } }, ['未获取到地理位置']],
  [{ photo: 'failed' }, ['集体照没有传上去，请点照片重试']],
  [{ photo: 'none', photoNeeded: false }, []],
  [{ insured: { array1: [], policyArray: [] } }, ['请选择被保人员']],
  [{ userId: '8' }, ['您今日未投保，请选择投保日期']],
  [{ userId: '8', insuranceNeeded: false }, []],
  [{ deviceNeeded: true }, ['请先绑定观澄设备后再签到']],
])('with %o is missing %o', (given, told) => {
  expect(missingOf({ ...all, ...given } as typeof all).map((one) => one.told)).toEqual(told)
})

// The third task needs a photo but no insurance, so the two lists of tasks have to stay separate.
it('requires a photo and insurance depending on the kind of work', () => {
  const tasks = ['安装', '维护', '整改', '勘测']
  expect(tasks.map((task) => needsPhoto(true, task))).toEqual([true, true, true, false])
  expect(needsPhoto(false, '安装')).toBe(false)
  expect(tasks.map((task) => needsInsurance({ isMustPolicy: true }, task))).toEqual([
    true,
    true,
    false,
    false,
  ])
})

it('sends a place without a fix as a text, without coordinates', () => {
  const address = {
    province: '江苏省',
    city: '苏州市',
    district: '吴中区',
    street: '星湖街',
    streetNum: '218号',
  }
  const request = (fix: boolean) =>
    signInRequest({
      order: { orderCode: 'FW1', workOrderCode: 'GD1' },
      userId: '7',
      place: { ...away(5, fix), address } as unknown as Place,
      insured: { array1: [], policyArray: [] },
      heightMark: true,
      isOverage: -1,
      aiCheckInfo: { safetyPicture: 'c0de', aiSafetyPicture: '', hasAi: '1', aiQualified: '0' },
    })
  // The photo code replaces the blank `safetyPicture` because the check's fields are spread after
  // it; `heightMark` true is sent as 1.
  expect(request(true)).toMatchObject({
    longitudeIn: 120.73,
    addressIdIn: ';江苏省苏州市吴中区',
    detailAddressIn: '江苏省苏州市吴中区星湖街218号',
    safetyPicture: 'c0de',
    aiQualified: '0',
    ascentState: 1,
  })
  // The key itself must be absent, not merely undefined, while the address is still sent.
  expect(request(false)).not.toHaveProperty('longitudeIn')
  expect(request(false).addressIn).toBe('江苏省苏州市吴中区')
})
