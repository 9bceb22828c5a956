import { CallFailure } from '@/api/failure'
import { deleteSopResult, saveSopResult } from '@/api/sop'
import { registered } from '@/session'
import type { QueuedPhoto } from './photo'

/** A photo whose file is on the server. */
export type StoredPhoto = QueuedPhoto & Required<Pick<QueuedPhoto, 'file'>>
type Follow = (
  photo: StoredPhoto,
) => Promise<{ ok: boolean; status?: number; message?: string; msg?: string }>

const kinds = new Map<string, Follow>()

/**
 * Registers what happens after a photo of this kind was uploaded; the function answers the server's reply. The queue
 * repeats it until it succeeds or is refused. `photo.resultId` stays the same, so that the server does it only once:
 *
 *     photoKind('rectify', ({ typeId, file, resultId: requestId }) =>
 *       saveImageFeedback({ id: typeId, attachCode: file.attachCode }, { requestId, quiet: true }))
 *     await keepPhoto({ kind: 'rectify', path, orderCode, … })
 *
 * The feature's `boot.ts` names the module that does this, so that the queue finds it after a restart, too:
 *
 *     photoKinds: { rectify: () => import('./photos') }
 */
export const photoKind = (name: string, follow: Follow): void => void kinds.set(name, follow)

photoKind('step', async ({ typeId, file, aiQualityState = false, resultId: requestId, more }) => {
  const proof = { itemId: typeId, attachCode: file.attachCode, aiQualityState }
  const reply = await saveSopResult(proof, { requestId, quiet: true })
  // A photo that was taken again is deleted only after the new one is stored.
  if (reply.ok && more?.replaces) await deleteSopResult({ id: String(more.replaces) }, { quiet: true })
  return reply
})

async function load(kind: string): Promise<Follow | undefined> {
  await Promise.all(registered('photoKinds').map((modules) => modules[kind]?.()))
  return kinds.get(kind)
}

/**
 * Runs what was registered for the photo's kind. Throws the server's refusal; if the kind's code can't be loaded, the
 * queue tries again later.
 */
export async function follow(photo: StoredPhoto): Promise<void> {
  const { kind = 'step' } = photo
  const known = kinds.get(kind) ?? (await load(kind))
  if (!known) throw new CallFailure(`Nobody knows photos of the kind "${kind}"`)
  const { ok, status, message, msg } = await known(photo)
  if (!ok) throw new CallFailure(message || msg || '上传失败', undefined, Number(status) !== 1401)
}
