import { dropFile } from '@/features/media'
import { useDraft, type Draft } from '@/session'
import type { GroupPhoto } from './groupPhoto'
import { keepable, today, type Insured } from '@/features/insurance'
import type { SignableOrder } from './signIn'

/** What a user enters for a sign-in. */
export interface SignInEntry {
  heightMark: boolean
  insured: Insured
  photo: GroupPhoto | null
}

const draftOf = (workOrderCode: string, blank: SignInEntry): Draft<SignInEntry> =>
  // Another day has other insurance and another photo.
  useDraft('signIn', `${workOrderCode} ${today()}`, blank, { stands: 'first' })

export const useSignInDraft = ({
  workOrderCode,
  ascentState,
  policyList,
}: SignableOrder): Draft<SignInEntry> =>
  draftOf(workOrderCode, {
    heightMark: ascentState === 1,
    insured: { array1: [], policyArray: (policyList ?? []).map(keepable) },
    photo: null,
  })

/** The user is signed in: the next sign-in is another one, even if he never heard that this one had succeeded. */
export function forgetSignIn(workOrderCode: string): void {
  const draft = draftOf(workOrderCode, {
    heightMark: false,
    insured: { array1: [], policyArray: [] },
    photo: null,
  })
  const { photo } = draft.content
  if (photo) dropFile(photo)
  draft.done()
}
