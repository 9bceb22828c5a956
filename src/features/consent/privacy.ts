import { getAgreementCon } from '@/api/accounts'
import { orLastSeen } from '@/session/lastSeen'

/** The summary that the camera with a watermark begins with, by its content type. */
export const CAMERA_PRIVACY = 15

/** The text of a content type, and where there is no network as it was last read here. */
export const privacyText = (contentType: number, show: (last: string) => boolean) =>
  orLastSeen(
    `privacy ${contentType}`,
    async () => {
      const { ok, data, message } = await getAgreementCon({ contentType }, { quiet: true })
      const content = data?.[0]?.content ?? ''
      return { ok: ok && !!content, data: content, message }
    },
    show,
  )

/** Fetches a text that may first be asked for where there is no network. */
export const fetchPrivacy = async (contentType: number): Promise<void> =>
  void (await privacyText(contentType, () => false).catch(() => {}))
