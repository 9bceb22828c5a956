import { checkFaceSign, faceSign } from '@/api/people'
import { messageOf } from '@/lib/load'
import { askConsent, closeWaiting, confirmBox, showOnlyText, showWaiting } from '@/platform/feedback'
import { open } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { session, UserRole } from '@/session'
import { openFaceWithFrontCamera, type Judgement } from './scan'

/**
 * Checks the user's identity before work. If required, his face is compared with the stored photo. The result is true
 * only if the server has confirmed his identity, or that he needs no check.
 */
export async function start(): Promise<boolean> {
  showWaiting()
  const reply = await checkFaceSign({}, { quiet: true })
    .catch(() => undefined)
    .finally(closeWaiting)
  if (!reply) {
    await offerCamera()
    return false
  }
  const { ok, data } = reply
  if (!ok) {
    showOnlyText(reply.message || reply.msg || '暂时无法进行人脸核验，请稍后重试')
    return false
  }
  if (data && data.isSupplier === false) return true
  if (data && data.isWaiting && !data.isImage) {
    await tellOfReview()
    return false
  }
  if (data === false || (data?.isSupplier && !data.isImage)) {
    await askForPhoto()
    return false
  }
  if (!data?.isSupplier) {
    showOnlyText('暂时无法进行人脸核验，请稍后重试')
    return false
  }
  return (await consented()) && compareFace()
}

/** Without a network nobody can sign in, but the user can already take photos with time and place as proof. */
export async function offerCamera(): Promise<void> {
  const { confirm } = await confirmBox({
    title: '没有网络，暂时不能签到',
    content: '可以先用工程相机拍照，照片带有时间和地点，会保存在手机上。有网络后请签到，再继续任务。',
    confirmText: '打开工程相机',
  })
  if (confirm) await (await import('@/features/media')).openEngineeringCamera()
}

/** Reminds the user once on each phone that his face photo is missing. */
export async function checkNeedInputFaceInfo(): Promise<void> {
  const settled = () => storage.get('waringOfFaceInfoInput') ?? []
  const { userAccount } = session.user
  if (!userAccount || settled().includes(userAccount)) return
  const reply = await checkFaceSign({}, { quiet: true }).catch(() => undefined)
  if (!reply?.ok || settled().includes(userAccount)) return
  storage.set('waringOfFaceInfoInput', [...settled(), userAccount])
  if (reply.data === false) await askForPhoto()
}

async function askForPhoto(): Promise<void> {
  const content = '为满足后续APP内人脸识别功能需要，请更新您的人员近照。'
  await confirmBox({ title: '提示', content, confirmText: '好的', showCancel: false })
  openPhotoPage()
}

/** The user has submitted his photo, and has to wait for its review. */
async function tellOfReview(): Promise<void> {
  const who = session.roleKind === UserRole.WT_ARTISAN ? '' : '，着急开工请联系管理员'
  const { confirm, left } = await confirmBox({
    title: '人员近照审核中',
    content: `您的人员近照已提交，审核通过后即可开始任务${who}。`,
    cancelText: '重新拍摄',
    confirmText: '知道了',
  })
  if (!confirm && !left) openPhotoPage()
}

function openPhotoPage(): void {
  const registerType = session.roleKind === UserRole.WT_ARTISAN ? 3 : 4
  open('pages/login/recentPhotos', { userAccount: session.user.userAccount, registerType })
}

async function consented(): Promise<boolean> {
  if (storage.get('startTaskRecentPhont') === true) return true
  const content =
    '即将使用您的人脸图像进行人员现场认证使用。\n将使用以下具体权限：\n相机权限：经授权，我们会在开始任务时使用您的相机权限。请注意，在当前场景下，相机权限是必要权限，拒绝授权将影响功能正常使用。'
  // Closing the question with the back key doesn't count as consent.
  const { confirm: agreed } = await askConsent({ content })
  storage.set('startTaskRecentPhont', agreed)
  return agreed
}

/** After more than this many failures the app suggests a new photo, since the stored one may be unsuitable. */
const PATIENCE = 2

function compareFace(): Promise<boolean> {
  let failures = 0

  return openFaceWithFrontCamera(async (url): Promise<Judgement> => {
    let hint: string | undefined
    showWaiting()
    try {
      const reply = await faceSign({ url, typeFile: '1' }, { quiet: true }).finally(closeWaiting)
      if (reply.ok) return 'passed'
      hint = reply.message || reply.msg
    } catch (error) {
      // The comparison itself failed, so this doesn't count as a mismatch.
      const content = messageOf(error, '网络不好，没有完成比对')
      const { confirm } = await confirmBox({ title: '没有完成比对', content, confirmText: '重新识别' })
      return confirm ? { hint: '' } : 'left'
    }
    const { confirm, left } = await confirmBox({
      title: '人脸对比失败',
      content: '仅账号所有者可执行服务单\n请确认您是账号所有者',
      confirmText: '重新识别',
      cancelText: '人员近照维护',
      showCancel: failures++ >= PATIENCE,
    })
    if (confirm) return { hint: hint ?? '' }
    if (!left) openPhotoPage()
    return 'left'
  })
}
