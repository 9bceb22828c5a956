import { computed, ref, type ComputedRef } from 'vue'
import { personPicture, serviceFile } from '@/api/attachments'
import { districtsOf } from '@/api/person'
import { REVIEW } from '@/api/records/member'
import type { Certificate, NewCertificate, PersonDetail } from '@/api/records/person'
import { perfectInformation, personDetail } from '@/api/people'
import { dropFile } from '@/features/media'
import { useLoad, type Load } from '@/lib/load'
import { secrets } from '@/platform/storage'
import { useDraft } from '@/session'
import type { Form } from './rules'

/** The form with the data that the server has. */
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

/** The user's changes, which are applied to the server's data. */
interface Entered extends Partial<Omit<Form, 'idCard' | 'certificates'>> {
  /**
   * The number of changes of the identity number. The number itself is in the encrypted storage, but a change must
   * still change the draft, so that it is sent.
   */
  numbers?: number
  /** Kept apart from the stored certificates, which may not have loaded yet. */
  added?: NewCertificate[]
  /** The ids of the stored certificates that the user has removed. */
  removed?: string[]
}

export interface Application {
  stored: Load<PersonDetail>
  /** The values for the form's fields: the server's data with the user's changes. */
  form: Form
  addCertificate(one: NewCertificate): void
  removeCertificate(one: NewCertificate | Certificate): void
  /** Submits the application. After a lost answer, a retry counts as the same request. */
  handIn(more: { registerType?: string }): Promise<{ ok: boolean; url?: string; message?: string }>
}

/**
 * The application to become an engineer. The input is kept as a draft until it has been submitted, also if the camera
 * causes the system to kill the app. `readonly`: the application is in review, and shows only the server's data.
 */
export function useApplication(account: string, readonly: boolean): Application {
  const stored = useLoad(() => personDetail({ userAccount: account }, { quiet: true }))
  const known: ComputedRef<Form> = computed(() => formOf(stored.data))
  /** What was returned is handed in anew. */
  const returned = () => (stored.data?.auditingStatus === REVIEW.returned ? stored.data : undefined)
  const draft = useDraft<Entered>('application', account, {}, { stands: 'first', known: returned })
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
  // The application was submitted, but the answer was lost, so the draft is still there.
  if (readonly) forget()

  return { stored, form, addCertificate, removeCertificate, handIn }
}
