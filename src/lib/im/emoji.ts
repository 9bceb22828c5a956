/** The chat's emoji: their names in messages, and their pictures. */

/** Ordered by the numbers of their pictures, of which some are missing. */
const chinese =
  '大笑 开心 色 酷 奸笑 亲 伸舌头 眯眼 可爱 鬼脸 偷笑 喜悦 狂喜 惊讶 流泪 流汗 天使 笑哭 尴尬 惊恐 大哭 烦躁 恐怖 ' +
  '两眼冒星 害羞 睡着 冒星 口罩 OK 好吧 鄙视 难受 不屑 不舒服 愤怒 鬼怪 发怒 不高兴 皱眉 心碎 心动 好的 低级 赞 鼓掌 ' +
  '给力 打你 阿弥陀佛 拜拜 第一 拳头 手掌 剪刀 招手 不要 举着 思考 猪头 不听 不看 不说 猴子 炸弹 筋斗云 火箭 救护车 便便'

function numberOf(index: number): number {
  if (index === 26) return 65
  if (index === 67) return 70
  if (index >= 64) return index + 2
  return index >= 37 ? index + 1 : index
}

/** The emoji that other clients of the chat send. */
export const emojiMap: Readonly<Record<string, string>> = Object.fromEntries(
  chinese.split(' ').map((name, index) => [`[${name}]`, `icon-a-${numberOf(index + 1)}`]),
)

const english =
  'Smile Grimace Drool Scowl CoolGuy Sob Shy Silent Sleep Cry Awkward Angry Tongue Grin What Frown ColdSweat Scream ' +
  'Puke Chuckle Joyful Slight Smug Drowsy Terror Laugh Commando Scold Shocked Shhh Dizzy Toasted HoldFace Hammer Bey ' +
  'Speechless NosePick Clap Trick BahL BahR TearingUp Worried Sly Kiss Whimper SpitBlood Sick Flushed LaughAndCry ' +
  'Panic LetDown Embarrassed Hey Facepalm Smirk Smart Concerned Yeah OnLooker Determined Sweat Surprise Smugshrug ' +
  'Respect Doge NoProb MyBad Wow Boring 666 LetMeSee Sign Hurt Broken Get Done Heart BrokenHeart Hug ThumbsUp ' +
  'ThumbsDown Shake Peace Salute Beckon Fist Ok Pray Loveu FingerHeart Applaud Fighting SendFlowers Beer Coffee Rose ' +
  'Wilt Cleaver Rice Lemon Bomb Poop Moon Party Gift RedPacket PlusOne HeyHa'
const asWritten: Record<string, string> = { TearingUp: 'tearingUp', RedPacket: 'RedPacket' }

/** The emoji of the panel, in its order. */
export const qvxlinkEmojiMap: Readonly<Record<string, string>> = Object.fromEntries(
  english.split(' ').map((name) => [`[${name}]`, `emoji-${asWritten[name] ?? name.toLowerCase()}`]),
)

const pictures = { ...emojiMap, ...qvxlinkEmojiMap }

/** The picture's name for an emoji; "" for an unknown one. */
export const emojiIcon = (name: string): string => pictures[name] ?? ''

/** Matches every emoji in a text, by its exact name in brackets. */
export const emojiRegExp = new RegExp(
  Object.keys(pictures)
    .map((name) => name.replace(/[[\]]/g, '\\$&'))
    .join('|'),
  'g',
)
