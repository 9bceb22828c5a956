import { personOf, type PersonRecord } from '@/api/person'
import { toldInPlace } from '@/lib/inPlace'
import { messageOf } from '@/lib/load'
import { openForResult } from '@/platform/pages'

interface Found {
  ok: boolean
  data: PersonRecord[] | null
  message?: string
}
/** The newest data of the person whom a form corrects, or why they can't be had. */
export interface NewestPerson {
  ok: boolean
  data?: PersonRecord
  message?: string
}

/**
 * Opens the form that corrects a temporary engineer's data. `search` finds people by name or phone: the form asks for
 * his newest data before it saves, since a colleague may have corrected them meanwhile.
 */
export function correctPerson(
  dic: PersonRecord,
  search: (word: string) => Promise<Found>,
  pushType: 1 | 2 = 2,
): void {
  const { id, name, phone } = personOf(dic)
  async function findNewest(): Promise<NewestPerson> {
    // Name or phone number may have been corrected, so both are tried.
    for (const word of [phone, name]) {
      const { ok, data, message } = await toldInPlace(() => search(word))
      if (!ok) return { ok, message }
      const found = data?.find((one) => personOf(one).id === id)
      if (found) return { ok, data: found }
    }
    return { ok: true }
  }
  void openForResult(
    'pages/page/suborder/serviceManagement/addEngineer',
    { pushType, dic },
    {
      success: ({ channel }) =>
        channel.on('findNewest', (answer) =>
          answer(findNewest().catch((error) => ({ ok: false, message: messageOf(error) }))),
        ),
    },
  )
}
