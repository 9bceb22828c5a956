/*
 * Checks menu lengths, entry counts, short province names, version order and scroll bar marks by
 * calling functions with literal inputs. The session, pages and location modules are mocked, so
 * the real ones don't run here.
 */
import { expect, it, vi } from 'vitest'
import { countOfEntry, menuOf } from './menu'
import { scrollMarks } from '@/features/notices/parts/scrollbar'
import { shortProvince } from '@/session/province'
import { isNewer } from '@/features/notices/update/versions'

// Vitest hoists these mocks above the imports, so the factory has to import `UserRole` itself.
vi.mock('@/session', async () => ({ UserRole: (await import('@/lib/roles')).UserRole }))
vi.mock('@/platform/pages')
vi.mock('@/platform/location', () => ({}))

it.each([
  ['0', false, 8],
  ['0', true, 9],
  ['1', true, 4],
  ['2', false, 5],
  ['5', false, 7],
  ['3', true, 0],
  ['', false, 0],
])('role kind "%s" (projects to maintain: %s) looks after %i states', (kind, maintains, entries) =>
  expect(menuOf(kind, maintains)).toHaveLength(entries),
)

it('counts both kinds of bills, and nothing where nothing is known', () => {
  expect(countOfEntry('待开票', { projectInvoiceCount: 2, invoiceCount: 3 })).toBe(5)
  expect(countOfEntry('项目管理', { parkCount: 4 })).toBe(4)
  expect(countOfEntry('项目维护', { parkCount: 4 })).toBe(0)
  expect(countOfEntry('待预约')).toBe(0)
})

it.each([
  ['河南省', '河南'],
  ['上海市', '上海'],
  ['内蒙古自治区', ''],
  ['虚拟地址', ''],
  [undefined, ''],
])('calls %s "%s"', (name, short) => expect(shortProvince(name)).toBe(short))

// Parts compare as numbers: as text, "1.10" would sort before "1.9".
it.each([
  ['1.2.0', '1.2', true],
  ['1.10', '1.9', true],
  ['1.9', '1.10', false],
  ['2.0', '1.9.9', true],
  ['4.0.0', '4.0.0', false],
])('%s is newer than %s: %s', (version, than, newer) => expect(isNewer(version, than)).toBe(newer))

// The last two marks scale by visible / content: 200 * 200 / 800 = 50, and offset 300 gives 75.
// Offset 640 is held at the 150 of the end, and 20,000 would give 2 but gets 24. `Object.values`
// makes the result's property order count.
it.each([
  ['a text that fits', [200, 180, 0], [false, false, 0, 0]],
  ['the beginning', [200, 800, 0], [false, true, 50, 0]],
  ['the middle', [200, 800, 300], [true, true, 50, 75]],
  ['the end', [200, 800, 600], [true, false, 50, 150]],
  ['beyond the end', [200, 800, 640], [true, false, 50, 150]],
  ['a very long text', [200, 20_000, 0], [false, true, 24, 0]],
] as const)('marks %s', (_, [visible, content, offset], marks) =>
  expect(Object.values(scrollMarks(visible, content, offset))).toEqual(marks),
)
