import { CallFailure } from '@/api/failure'
import { deleteSopResult, saveSopResult } from '@/api/sop'
import { hung } from '@/session'
import type { QueuedPhoto } from './photo'

/** A photo whose file is on the server. */
export type StoredPhoto = QueuedPhoto & Required<Pick<QueuedPhoto, 'file'>>
type Follow = (
  photo: StoredPhoto,
) => Promise<{ ok: boolean; status?: number; message?: string; msg?: string }>

const kinds = new Map<string, Follow>()

/**
 * Says what follows once a photo of this kind is stored, and answers the server's reply to it. The queue does it until
 * it has succeeded or was refused, and hands over `photo.resultId`, with which the server does it once:
 *
 *     photoKind('rectify', ({ typeId, file, resultId: requestId }) =>
 *       saveImageFeedback({ id: typeId, attachCode: file.attachCode }, { requestId, quiet: true }))
 *     await keepPhoto({ kind: 'rectify', path, orderCode, … })
 *
 * The feature's `boot.ts` names the module that says it, so that it is found after a restart, too:
 *
 *     photoKinds: { rectify: () => import('./photos') }
 */
export const photoKind = (name: string, follow: Follow): void => void kinds.set(name, follow)

photoKind('step', async ({ typeId, file, aiQualityState = false, resultId: requestId, more }) => {
  const proof = { itemId: typeId, attachCode: file.attachCode, aiQualityState }
  const reply = await saveSopResult(proof, { requestId, quiet: true })
  // The one that was to be taken again goes only when the new one is there.
  if (reply.ok && more?.replaces) await deleteSopResult({ id: String(more.replaces) }, { quiet: true })
  return reply
})

async function load(kind: string): Promise<Follow | undefined> {
  await Promise.all(hung('photoKinds').map((modules) => modules[kind]?.()))
  return kinds.get(kind)
}

/** Fails with what the server said, or for now where the code that knows the kind can't be had. */
export async function follow(photo: StoredPhoto): Promise<void> {
  const { kind = 'step' } = photo
  const known = kinds.get(kind) ?? (await load(kind))
  if (!known) throw new CallFailure(`Nobody knows photos of the kind "${kind}"`)
  const { ok, status, message, msg } = await known(photo)
  if (!ok) throw new CallFailure(message || msg || '上传失败', undefined, Number(status) !== 1401)
}
