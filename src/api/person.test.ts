import { expect, it } from 'vitest'
import { personOf, type PersonRecord } from './person'

it.each<[string, PersonRecord, object]>([
  [
    'an assistant of a team',
    { id: 4, attendId: 8, attendName: '李', isTemporary: 1 },
    { id: '8', isTemporary: true },
  ],
  [
    'an executor',
    { operatorId: '7', operatiorName: '王', id: 3, isTemp: false },
    { id: '7', isTemporary: false },
  ],
  [
    'who may assist',
    { id: '9', name: '陈', isTemporary: 0, isRecommend: 3 },
    { id: '9', isUnavailable: true },
  ],
  ['who signed in with him', { id: '9', name: '陈', isTemporary: 3 }, { name: '陈', isTemporary: false }],
  ['of a child project', { id: '9', isTemporary: 0, isTempStr: '1' }, { isTemporary: true }],
])('reads %s', (_, record, person) => expect(personOf(record)).toMatchObject(person))
