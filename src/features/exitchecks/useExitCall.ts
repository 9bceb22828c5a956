import { onScopeDispose, reactive } from 'vue'
import { appCallClient, cancelAppCallClient, getVQInfoList, handleStartCall, startCall } from '@/api/im'
import { askAccess } from '@/features/consent'
import { editionSourceType, enterIM, talkTo } from '@/features/im'
import { callType, meetType } from '@/lib/calls'
import { invokeSingleCallWithCallBack, type CallAnswer } from '@/platform/calls'
import { device, dial } from '@/platform/device'
import { confirmBox, withLoading, showOnlyText } from '@/platform/feedback'
import { storage } from '@/platform/storage'
import { session } from '@/session'

/** One of the maker's people, whom the engineer has to contact before he leaves. */
interface Wanted {
  /** His account for calls, chat and records. */
  account: string
  name: string
  phone: string
}

interface Given {
  orderCode: string
  wanted: () => Wanted
  words: { noNumber: string; busy: string; failed: string; refused: string }
  /** Called before a phone call. */
  phoning?: () => unknown
  /** The video call is ringing. */
  placed?: (roomNo: string) => unknown
  /** Nobody answered the video call. */
  unanswered?: () => unknown
  /** The video call was answered, and has ended. */
  talked?: () => unknown
}

/** A dialog with a countdown. At its end the call starts, unless the engineer closes the dialog. */
export interface CountDown {
  open: boolean
  text: string
  close: string
  left: number
}

/**
 * Calls to the person whom the engineer has to contact before he leaves the site: by video, phone or chat, also after a
 * countdown.
 */
export function useExitCall({ orderCode, wanted, words, phoning, placed, unanswered, talked }: Given) {
  const countDown = reactive<CountDown>({ open: false, text: '', close: '取消', left: 0 })
  let timer: ReturnType<typeof setTimeout> | undefined
  const wait = (seconds: number, then: () => void) => {
    clearTimeout(timer)
    timer = setTimeout(then, seconds * 1000)
  }
  function stop() {
    clearTimeout(timer)
    countDown.open = false
  }
  onScopeDispose(stop)

  function begin(text: string, close: string, delay: number, act: () => unknown) {
    stop()
    const tick = () => {
      countDown.left -= 1
      wait(countDown.left ? 1 : 2, countDown.left ? tick : end)
    }
    const end = () => {
      stop()
      void act()
    }
    wait(delay, () => {
      Object.assign(countDown, { open: true, text, close, left: 5 })
      wait(1, tick)
    })
  }
  const thenCall = (text: string, { close = '取消', delay = 1 } = {}) => begin(text, close, delay, clickCall)
  const timeDownCallPhone = (number?: string) => begin(words.busy, '关闭', 2, () => tell(number))

  function tell(number = wanted().phone): void {
    if (!number) return showOnlyText(words.noNumber)
    void phoning?.()
    dial(number)
  }

  /** A call is being started. */
  let busy = false
  async function clickCall(): Promise<void> {
    if (busy) return showOnlyText('请勿重复点击')
    busy = true
    try {
      await call()
    } finally {
      busy = false
    }
  }

  async function call(): Promise<void> {
    const access = {
      key: 'SPZJ_camera',
      feature: '工单质检',
      purpose: '用于服务单视频质检过程中开启视频服务',
    }
    if (device.system === 'ios' && !(await askAccess('camera', access))) return
    if (!(await enterIM())) {
      if (storage.get('QXIMPrivacyKey') !== true) showOnlyText(words.refused)
      return
    }
    const { account, name } = wanted()
    const userAccounts = [session.user.userAccount, account].join()
    const { ok, data } = await withLoading('', () => getVQInfoList({ userAccounts }))
    if (!ok) return
    const [me, other] = data
    if (!me || !other) return showOnlyText('对方暂时无法视频，请拨打电话')
    if (Number(other.isMeeting) === 1) return showOnlyText('对方正在通话中，请稍后再试！')

    const record = {
      myUserId: me.userId,
      myUserName: me.userName,
      myToken: me.token,
      callUserId: other.userId,
      callUserName: other.userName,
      callToken: other.quzelId,
      callType: callType.video,
    }
    await new Promise<void>((resolve) =>
      invokeSingleCallWithCallBack(record, (answer) => {
        resolve()
        void clickCallBack(answer)
      }),
    )

    async function clickCallBack({ code, msg, roomNo, callId, answered }: CallAnswer): Promise<void> {
      if (code === '4000') {
        void (answered ? talked : unanswered)?.()
        if (roomNo) cancelAppCallClient({ roomNo }, { quiet: true }).catch(() => {})
      } else if (code !== '0')
        await confirmBox({ title: words.failed, content: msg, confirmText: '知道了', showCancel: false })
      else {
        void placed?.(roomNo)
        await report(roomNo, callId)
      }
    }

    /** Lets the other phone ring, and records the call with the order. Errors here don't end the call. */
    async function report(roomNo: string, callId: string): Promise<void> {
      const quiet = { quiet: true }
      const lost = (error: unknown) => console.warn('The report of a call got lost', error)
      const kind = { callType: callType.video, meetingType: meetType.qualityTest }
      appCallClient(
        {
          type: '1004',
          callAccount: me!.accountId,
          callUserToken: me!.token,
          callUserName: me!.userName,
          calledAccount: other!.accountId,
          calledUserToken: other!.token,
          calledUserName: other!.userName,
          roomNo,
          callId,
          ...kind,
        },
        quiet,
      ).catch(lost)
      const started = {
        roomNo,
        callee: [other!.userId],
        caller: me!.userId,
        callerName: me!.userName,
        ...kind,
        sourceType: Number(editionSourceType()),
      }
      await handleStartCall(started, quiet).catch(lost)
      const { id: engineerId, name: engineerName, userAccount: engineerAccount } = session.user
      const who = { domainName: account, notesName: name, engineerId, engineerName, engineerAccount }
      await startCall({ taskNo: orderCode, ...who, roomNo, meetingType: meetType.qualityTest }, quiet).catch(
        lost,
      )
    }
  }

  const makeIM = () => talkTo(wanted().account, orderCode)

  /** Whether the inspector can be changed now, which isn't possible during a call. */
  async function mayChange(): Promise<boolean> {
    const { ok, data } = await withLoading('', () =>
      getVQInfoList({ userAccounts: session.user.userAccount }),
    )
    const talks = ok && Number(data?.[0]?.isMeeting) === 1
    if (talks) showOnlyText('正在通话中，不能更换质检员!')
    return ok && !talks
  }

  return { countDown, stop, thenCall, timeDownCallPhone, tell, clickCall, makeIM, mayChange }
}
