import { getAgreementCon } from '@/api/accounts'
import { orCached } from '@/session/cache'

/** The content type of the privacy summary that the watermark camera shows first. */
export const CAMERA_PRIVACY = 15

/** The text of a content type; without a network, its cached copy. */
export const privacyText = (contentType: number, show: (last: string) => boolean) =>
  orCached(
    `privacy ${contentType}`,
    async () => {
      const { ok, data, message } = await getAgreementCon({ contentType }, { quiet: true })
      const content = data?.[0]?.content ?? ''
      return { ok: ok && !!content, data: content, message }
    },
    show,
  )

/** Prefetches a text that the user may have to read where there is no network. */
export const fetchPrivacy = async (contentType: number): Promise<void> =>
  void (await privacyText(contentType, () => false).catch(() => {}))
