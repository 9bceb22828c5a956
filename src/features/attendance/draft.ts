import { dropFile } from '@/features/media'
import { isAnotherWorkday } from '@/lib/time'
import { useDraft, type Draft } from '@/session'
import type { GroupPhoto } from './groupPhoto'
import { keepable, type Insured } from '@/features/insurance'
import type { SignableOrder } from './signIn'

/** What the user enters to sign in. */
export interface SignInEntry {
  heightMark: boolean
  insured: Insured
  photo: GroupPhoto | null
}

function draftOf(workOrderCode: string, more: Partial<SignInEntry> = {}): Draft<SignInEntry> {
  const blank = { heightMark: false, insured: { array1: [], policyArray: [] }, photo: null, ...more }
  // The form opens only while the user isn't signed in. So an attempt from an earlier opening has never arrived, or
  // belongs to a finished visit.
  const opened = {}
  return useDraft('signIn', workOrderCode, blank, { stands: 'first', known: () => opened, lasts: true })
}

function dropPhoto({ content }: Draft<SignInEntry>): void {
  if (content.photo) dropFile(content.photo)
  content.photo = null
}

export function useSignInDraft({
  workOrderCode,
  ascentState,
  policyList,
}: SignableOrder): Draft<SignInEntry> {
  const draft = draftOf(workOrderCode, {
    heightMark: ascentState === 1,
    insured: { array1: [], policyArray: (policyList ?? []).map(keepable) },
  })
  // The group photo shows who is there on this day.
  const { photo } = draft.content
  if (photo && isAnotherWorkday(photo.takenAt)) dropPhoto(draft)
  return draft
}

/**
 * Discards the draft once the user is signed in, even if the answer to his sign-in was lost: the next sign-in is a new
 * one.
 */
export function forgetSignIn(workOrderCode: string): void {
  const draft = draftOf(workOrderCode)
  dropPhoto(draft)
  draft.done()
}
