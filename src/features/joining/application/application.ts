import { computed, ref, type ComputedRef } from 'vue'
import { personPicture, serviceFile } from '@/api/attachments'
import { districtsOf } from '@/api/person'
import type { Certificate, NewCertificate, PersonDetail } from '@/api/records/person'
import { perfectInformation, personDetail } from '@/api/people'
import { dropFile } from '@/features/media'
import { useLoad, type Load } from '@/lib/load'
import { secrets } from '@/platform/storage'
import { useDraft } from '@/session'
import type { Form } from './rules'

/** The form as the server has it. */
function formOf(stored?: PersonDetail): Form {
  const sides = (stored?.cardPhoto ?? '').split(',')
  const [front = null, back = null] =
    sides.length === 2
      ? sides.map((code) => (code ? { attachCode: code, url: personPicture(code), name: '' } : null))
      : []
  const photo = stored?.personPhoto ?? ''
  return {
    name: stored?.name ?? '',
    idCard: stored?.idCard ?? '',
    front,
    back,
    photo: { code: photo, url: photo && serviceFile(photo) },
    crimeStatus: stored?.crimeStatus ?? -1,
    crimeRecord: stored?.crimeRecord ?? '',
    invitation: stored?.code ?? '',
    certificates: stored?.certificateVOList ?? [],
    areas: stored?.areaInfoVOList ?? [],
  }
}

/** What the user has entered, over what the server has. */
interface Entered extends Partial<Omit<Form, 'idCard' | 'certificates'>> {
  /** His identity number is kept apart; this counts its changes, for what is sent. */
  numbers?: number
  /** They may come before the server's own are there. */
  added?: NewCertificate[]
  /** Ids of the server's that he took away. */
  removed?: string[]
}

export interface Application {
  stored: Load<PersonDetail>
  /** What the fields show and change: what was entered over what the server has. */
  form: Form
  addCertificate(one: NewCertificate): void
  removeCertificate(one: NewCertificate | Certificate): void
  /** Hands it in. What a lost answer leaves open is settled by the next try. */
  handIn(more: { registerType?: string }): Promise<{ ok: boolean; url?: string; message?: string }>
}

/**
 * Somebody's application to become an engineer. What he enters stays on this phone until it is handed in, through
 * back key, reload and an app killed by the camera. `readonly`: it waits for review and shows as the server has it.
 */
export function useApplication(account: string, readonly: boolean): Application {
  const stored = useLoad(() => personDetail({ userAccount: account }, { quiet: true }))
  const known: ComputedRef<Form> = computed(() => formOf(stored.data))
  const draft = useDraft<Entered>('application', account, {}, { stands: 'first' })
  const numbers = () => secrets.get('applicantIdCards') ?? {}
  const idCard = ref<string | undefined>(numbers()[account])

  function setIdCard(number?: string) {
    idCard.value = number
    const { [account]: _, ...others } = numbers()
    secrets.set('applicantIdCards', number === undefined ? others : { ...others, [account]: number })
  }

  const certificates = computed(() => {
    const { added = [], removed = [] } = draft.content
    const kept = known.value.certificates.filter((one) => !('id' in one) || !removed.includes(one.id))
    return [...kept, ...added]
  })

  const form = new Proxy({} as Form, {
    get(_, field: keyof Form) {
      if (readonly) return known.value[field]
      if (field === 'certificates') return certificates.value
      return (field === 'idCard' ? idCard.value : draft.content[field]) ?? known.value[field]
    },
    set(_, field: Exclude<keyof Form, 'certificates'>, value: never) {
      if (field !== 'idCard') draft.content[field] = value
      else if (value !== form.idCard) {
        setIdCard(value)
        draft.content.numbers = (draft.content.numbers ?? 0) + 1
      }
      return true
    },
  })

  function addCertificate(one: NewCertificate) {
    draft.content.added = [...(draft.content.added ?? []), one]
  }
  function removeCertificate(one: NewCertificate | Certificate) {
    if ('id' in one) draft.content.removed = [...(draft.content.removed ?? []), one.id]
    else draft.content.added = draft.content.added?.filter((other) => other !== one)
  }

  async function handIn({ registerType }: { registerType?: string }) {
    const { ok, data, message } = await draft.send((options) =>
      perfectInformation(
        {
          userAccount: account,
          name: form.name,
          educationalBackground: '',
          educatBackPhoto: '',
          policy: '',
          workContract: '',
          personPhoto: form.photo.code,
          idCard: form.idCard,
          cardPhoto: `${form.front?.attachCode},${form.back?.attachCode}`,
          roleId: stored.data?.roleId ?? '',
          crimeStatus: form.crimeStatus,
          crimeRecord: form.crimeStatus ? form.crimeRecord : '',
          certificateAddPOList: form.certificates.map((one) => ({ ...one, idCard: form.idCard })),
          areaIdList: districtsOf(form.areas),
          code: form.invitation,
          ...(registerType !== undefined && { registerType }),
        },
        options,
      ),
    )
    if (ok) forget()
    return { ok, url: data?.url, message }
  }

  function forget() {
    for (const side of [draft.content.front, draft.content.back]) if (side) dropFile(side)
    draft.done()
    setIdCard()
  }
  // It had arrived, and the answer got lost.
  if (readonly) forget()

  return { stored, form, addCertificate, removeCertificate, handIn }
}
