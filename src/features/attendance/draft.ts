import { dropFile } from '@/features/media'
import { useDraft, type Draft } from '@/session'
import type { GroupPhoto } from './groupPhoto'
import { keepable, today, type Insured } from '@/features/insurance'
import type { SignableOrder } from './signIn'

/** What the user enters to sign in. */
export interface SignInEntry {
  heightMark: boolean
  insured: Insured
  photo: GroupPhoto | null
}

const draftOf = (workOrderCode: string, blank: SignInEntry): Draft<SignInEntry> =>
  // The key has the date, since each day needs its own insurance and photo.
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

/**
 * Discards the draft once the user is signed in, even if the answer to his sign-in was lost: the next sign-in is a new
 * one.
 */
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
