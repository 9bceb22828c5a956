/*
 * Keeps the list of app versions and serves it to phones: the newest one for the update check, the
 * whole list as the history. The "version" control adds to the published collection or clears it,
 * and the panel's buttons trigger that control. The handlers read the merged list through
 * versions() on each request, so a published version takes effect at once and a withdrawn one
 * gives way to the built-in list. The download route streams a dummy package for whichever version
 * the URL names.
 */
import { version as built } from '../../../package.json'
import type { AppVersion } from '../../../src/api/records/account'
import { getHistoryVersion, getversion } from '../../../src/api/accounts'
import { date } from '../../../src/lib/date'
import { now } from '../../clock'
import { control } from '../../controls'
import { on, refuse } from '../../on'
import { button, panel } from '../../page'
import { collection } from '../../store'
import { web } from '../../web'

/**
 * Newest first, because versions() appends this list unchanged. The first entry takes its number
 * from package.json. As the list is never empty, versions()[0]! holds even when nothing has been
 * published.
 */
const OLD: AppVersion[] = [
  {
    version: built,
    createTime: '2026-12-20',
    content: '没有网络时拍下的照片会自动补传\n工作台和列表打开更快\n从详情返回时停在原来的位置',
  },
  {
    version: '3.9.2',
    createTime: '2026-10-16',
    content: '新增设备返修进度查询\n修复部分手机无法播放培训视频的问题',
  },
  { version: '3.9.0', createTime: '2026-08-28', content: '电子验收单支持客户在手机上签字' },
]

/** Versions that were published on the page `/dev`. */
const published = collection<AppVersion>('versions', 'version')
/**
 * The version published last comes first, so index 0 is the current one everywhere in this module.
 */
const versions = () => [...published.all().reverse(), ...OLD]

on(
  getversion,
  ({ data, origin }) => {
    const newest = versions()[0]!
    const isAndroid = String(data.type) === '1'
    // The order of the properties matters: '0' is only a default for entries without the field,
    // such as those in OLD, and a forced version's '1' overrides it. The URL comes last and is
    // empty unless the type is 1.
    return {
      isForceedupdate: '0',
      ...newest,
      url: isAndroid ? `${origin}/system/packages/${newest.version}` : '',
    }
  },
  { visitors: true },
)
on(getHistoryVersion, versions, { visitors: true })

/** Publishes a newer version; `{ withdraw: true }` removes all published ones. */
control('version', (asked: { version?: string; forced?: boolean; content?: string; withdraw?: boolean }) => {
  if (asked.withdraw) return published.clear()
  // The default number raises the middle part and resets the last: after 3.9.2 comes 3.10.0. The
  // parts are compared as numbers, so 9 becomes 10.
  const [major, minor] = versions()[0]!.version.split('.').map(Number) as [number, number]
  const { version = `${major}.${minor + 1}.0`, forced } = asked
  if (!/^\d+(\.\d+)*$/.test(version)) refuse('版本号应为 4.1.0 的形式')
  const content =
    asked.content ||
    '通知直达对应的页面，从锁屏点开也不会走错\n新增服务投标和服务评价\n视频会议可以凭会议号加入\n修复弱网下照片重复的问题'
  published.add({
    version,
    content,
    isForceedupdate: forced ? '1' : '0',
    createTime: date(now(), 'yyyy-MM-dd'),
  })
  return version
})

panel(
  '应用版本',
  () =>
    `<p>当前最新版本 <code>${versions()[0]!.version}</code></p>` +
    button('发布新版本', 'version', {}) +
    button('发布强制更新', 'version', { forced: true }) +
    (published.size ? button('撤回', 'version', { withdraw: true }, 'on') : ''),
  '手机在下次打开工作台等标签页时收到。',
)

/**
 * 40 pieces of 250,000 bytes make 10 MB after the head. With a pause of 50 ms before each piece,
 * the download takes at least two seconds, long enough to watch its progress.
 */
const PIECE = new Uint8Array(250_000)
const PIECES = 40

/** The package of a version, sent as slowly as over a mobile network. Its first line contains the version. */
web.get('/system/packages/:version', (context) => {
  const head = new TextEncoder().encode(`weitu ${context.req.param('version')}\n`)
  let sent = 0
  const stream = new ReadableStream<Uint8Array>({
    // The stream calls this again only after the previous promise has settled, so the pauses add
    // up and "sent" needs no lock. The head goes out only on the first call, while "sent" is still
    // 0.
    async pull(controller) {
      if (!sent) controller.enqueue(head)
      await new Promise((done) => setTimeout(done, 50))
      controller.enqueue(PIECE)
      if (++sent === PIECES) controller.close()
    },
  })
  // The length must equal the bytes sent, so it counts the encoded head, not its characters, plus
  // all pieces. Change it together with the stream.
  return context.body(stream, 200, {
    'content-type': 'application/vnd.android.package-archive',
    'content-length': String(head.length + PIECE.length * PIECES),
  })
})
