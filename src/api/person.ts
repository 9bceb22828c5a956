import type { Person } from '@/lib/person'
import { getDownloadUrlCeph } from './attachments'
import type { Area } from './records/person'

type Flag = boolean | number | string | null
type Text = string | number | null

/** The field names under which the server's records hold a person: executors, assistants, insured persons, users. */
export interface PersonRecord {
  operatorId?: Text
  attendId?: Text
  id?: Text
  operatiorName?: Text
  attendName?: Text
  name?: Text
  operatiorPhone?: Text
  attendPhone?: Text
  phone?: Text
  operatiorIdCard?: Text
  attendIdCard?: Text
  idCard?: Text
  /** A whole address, or the code of an attachment. */
  avatar?: Text
  isTemp?: Flag
  isTemporary?: Flag
  isTempStr?: Flag
  /** 3: can't be chosen. */
  isRecommend?: Flag
  certificationAuthList?: { name: string; checkRes: boolean }[] | null
  experienceList?: { sceneName: string; schemeName: string; experienceNum: number }[] | null
}

/** The first value that isn't empty, as a text. */
const first = (...texts: (Text | undefined)[]) =>
  String(texts.find((text) => text != null && text !== '') ?? '')

/** Converts any of the server's records of a person into a `Person`. */
export function personOf(record: PersonRecord): Person {
  const avatar = first(record.avatar)
  return {
    // Where a record has a number of its own, the person's stands beside it.
    id: first(record.operatorId, record.attendId, record.id),
    name: first(record.operatiorName, record.attendName, record.name),
    phone: first(record.operatiorPhone, record.attendPhone, record.phone),
    idCard: first(record.operatiorIdCard, record.attendIdCard, record.idCard),
    picture: avatar.includes('http') || avatar.startsWith('/') ? avatar : getDownloadUrlCeph(avatar),
    isTemporary: [record.isTemp, record.isTemporary, record.isTempStr].some((flag) =>
      ['1', 'true'].includes(String(flag)),
    ),
    isUnavailable: String(record.isRecommend) === '3',
    certificates: (record.certificationAuthList ?? []).map(({ name, checkRes }) => ({
      name,
      passed: checkRes,
    })),
    experience: (record.experienceList ?? []).map(({ sceneName, schemeName, experienceNum }) => ({
      setting: sceneName,
      scheme: schemeName,
      times: experienceNum,
    })),
  }
}

/** Collects the ids of all districts in a tree of areas. */
export const districtsOf = (areas: Area[]): string[] =>
  areas.flatMap(({ children: cities = [] }) =>
    cities.flatMap(({ children = [] }) => children.flatMap(({ areaId, id }) => areaId || id || [])),
  )
