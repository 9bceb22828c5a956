/*
 * Checks how the kind of a post decides its share link, the page that opens it and the fields that
 * must be filled in before it is published. The platform's pages are mocked, so opening is checked
 * by the arguments that `open` receives.
 */
import { expect, it, vi } from 'vitest'
import type { ContentItem } from '@/api/records/content'
import { open } from '@/platform/pages'
import { shareRecordOf } from './deeds'
import { openContent } from './open'
import { blank, hasTooManyFilms, kindOf, missingIn } from './release'

vi.mock('@/platform/pages')

const item = {
  informationNo: 'ZS1',
  acticleTitle: '走线',
  firstCategoryId: '8',
  readdingNumberStr: '',
  informationImg: '/a.jpg;/b.jpg',
  packageNo: 'ZS1',
} as ContentItem

// Pictures are separated by ";" in articles but by "," in videos. A video is shared as type 2 only
// if it has a picture, otherwise as type 0; a data package passes no picture on, even if it has
// some.
it.each([
  ['0', {}, '?informationNo=ZS1&type=0&firstCategoryId=8&sequence=2&fromApp=wtp', 0, '/a.jpg'],
  ['2', { informationImg: '' }, '?informationNo=ZS1&type=2&firstCategoryId=8&fromApp=wtp', 0, undefined],
  [
    '2',
    { informationImg: '/a.jpg,/b.jpg' },
    '?informationNo=ZS1&type=2&firstCategoryId=8&fromApp=wtp',
    2,
    '/a.jpg',
  ],
  ['5', {}, '?packageNo=ZS1&type=5&fromApp=wtp', 0, undefined],
] as const)('shares a post of kind %s', (informationType, more, query, type, imageUrl) => {
  const record = shareRecordOf({ ...item, informationType, ...more })
  expect(record).toMatchObject({ href: expect.stringMatching(/\/h5-v3\/#\/share/), type })
  // Comparing from the "?" on keeps the test independent of the server's address.
  expect(record.href.slice(record.href.indexOf('?'))).toBe(query)
  expect('imageUrl' in record ? record.imageUrl : undefined).toBe(imageUrl)
})

// A course opens its introduction unless the record has a `courseId`, which the detail page
// receives as `id`.
it.each([
  ['0', { informationNo: 'A' }, 'knowledge/articleDetailOfFile', { informationNo: 'A', type: '0' }],
  ['1', { informationNo: 'A' }, 'knowledge/articleDetailOfFile', { informationNo: 'A', type: '1' }],
  ['2', { informationNo: 'A' }, 'knowledge/videoDetailOfFile', { informationNo: 'A', type: '2' }],
  // The comments on a data package refer to it by `informationNo`.
  ['5', { informationNo: 'A' }, 'ecologicalCommunity/dataDetail', { packageNo: 'A' }],
  ['3', { courseReleaseId: 'K' }, 'ecologicalCommunity/courseIntroduce', { courseReleaseId: 'K' }],
  [
    '3',
    { courseReleaseId: 'K', courseId: '7', isPac: '0' },
    'ecologicalCommunity/courseDetail',
    { courseReleaseId: 'K', id: '7', isPac: '0' },
  ],
])('opens kind %s of %o', (kind, record, address, query) => {
  openContent(kind, record)
  // The mock keeps the calls of earlier rows, so only the last one counts.
  expect(open).toHaveBeenLastCalledWith(`pages/page/${address}`, query)
})

const file = (name: string) => ({ attachCode: '', url: '', name })
// The file names alone decide the kind here: the video gives 2, the PDF gives 5, and a picture or
// no file gives 0. Only kind 0 needs a body text ("正文").
it.each([
  [[], '0', ['标题', '正文', '圈子', '分类']],
  [['a.jpg'], '0', ['标题', '正文', '圈子', '分类']],
  [['a.jpg', 'b.mp4'], '2', ['标题', '圈子', '分类']],
  [['a.jpg', 'b.pdf'], '5', ['标题', '圈子', '分类']],
])('%o is published as kind %s', (names, kind, missing) => {
  const files = names.map(file)
  expect(kindOf(files)).toBe(kind)
  expect(missingIn({ ...blank(), files }, 'publish')).toEqual(missing)
})

it('allows one video in a post, and several in a data package', () => {
  const tooMany = (...names: string[]) => hasTooManyFilms(names.map(file))
  // The PDF turns the third post into a data package, so its two videos are accepted, while two
  // videos without it are too many.
  expect([tooMany('a.mp4', 'b.jpg'), tooMany('a.mp4', 'b.mov'), tooMany('a.mp4', 'b.mp4', 'c.pdf')]).toEqual([
    false,
    true,
    false,
  ])
})
