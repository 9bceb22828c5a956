export type Tone = 'plain' | 'primary' | 'success' | 'warning' | 'danger'

/**
 * The colours of states, the same on all pages: orange, the user has to act; blue, others are working on it or it is
 * planned; green, fine or finished; red, refused, overdue or urgent; grey, over. The first match counts.
 */
const TONES: [Tone, RegExp][] = [
  ['danger', /驳回|退回|拒绝|不同意|[未不]通过|不合格|失败|超期|逾期|过期|紧急|异常|整改中|重拍|迟到|缺卡/],
  [
    'plain',
    /关闭|作废|取消|撤销|撤回|结束|未中标|流标|下架|解绑|失效|无效|停用|空闲|注销|未开始|未参加|预告/,
  ],
  ['success', /^已|^同意|通过|合格|优秀|良好|成功|(?<!未)完成|正常|^有效|在保|绑定中/],
  [
    'primary',
    /中$|中\.{3}$|^待(审|评|验|结算|执行|上门|确认|发货|收货|开标|付款|支付|生效)|未生效|移交|(审核|报销)$/,
  ],
  ['warning', /^待|^未|临期|即将|草稿|开票$/],
]

/** The colour of a state. `turn` says who must act next, if the text doesn't say so. */
export function toneOf(state: string, turn?: 'mine' | 'others'): Tone {
  const tone = TONES.find(([, words]) => words.test(state))?.[0] ?? 'plain'
  if (!turn || !/^[待未]/.test(state) || !['primary', 'warning'].includes(tone)) return tone
  return turn === 'mine' ? 'warning' : 'primary'
}
