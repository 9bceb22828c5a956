/*
 * Fills the community with sample posts, so that feeds, searches and comments have something to
 * show. `samplesOf` only describes the posts of a topic; the seed at the end makes their files,
 * stores them with `addPost` at times in the past and lets `spread` add views, likes and comments.
 * The random choices come from one generator whose state is shared, so one more or one fewer call
 * changes the choices after it. Files also depend on the order, since an archive refers to files
 * made before it.
 */
import { DAY, HOUR } from '../../../src/lib/time'
import { CONTENT, type ContentFile } from '../../../src/api/records/content'
import { at, now } from '../../clock'
import { seed } from '../../scenarios'
import { users, who } from '../../who'
import { circles } from '../community'
import { madeFile } from '../files'
import type { Recipe } from '../files/made'
import { VIEWS } from '../files/signs'
import { addStoredComment, contentFile } from './comments'
import { filmOf } from './films'
import { addPost, htmlOf, type Post } from './posts'
import { TOPICS, type Topic } from './topics'

/** The authors of most posts. */
const AUTHORS = [
  'qx900011',
  'qx900012',
  'qx900013',
  'qx900014',
  'qx900015',
  'qx900004',
  '13900000001',
  '13900000011',
  '13900000005',
  '13900000012',
  '13900000003',
  '13900000008',
]

/** Four pictures for each topic, shared by its posts. */
const picturesOf = ({ device, film: scene }: Topic): ContentFile[] =>
  VIEWS.map((view, place) => contentFile(madeFile(`${device}${place + 1}.jpg`, { picture: { scene, view } })))

/** The cover of a film, with the name of the device and one of the steps in the film. */
function coverOf({ device, film: scene, advice }: Topic, round: number): ContentFile {
  // The cover shows the advice only up to its first comma or full stop. The round picks the advice
  // and starts again at the end: with four pieces, round 5 takes the second.
  const [line] = advice[round % advice.length]!.split(/[，。]/)
  const picture = { scene, title: device, line, height: 844 }
  return contentFile(madeFile(`${device}封面.jpg`, { picture }))
}

type Words = Pick<Post, 'title' | 'text'>
interface Sample extends Words {
  kind: Post['kind']
  /** The number of the topic's pictures in the post. */
  pictures?: number
  /**
   * Only a description; `keep` makes the file when the post is added.
   */
  file?: { name: string; recipe: Recipe }
}

const list = (lines: string[]) => `<ol>${lines.map((line) => `<li>${line}</li>`).join('')}</ol>`
const table = (rows: string[][]) =>
  `<table>${rows.map((row) => `<tr>${row.map((cell) => `<td>${cell}</td>`).join('')}</tr>`).join('')}</table>`

/** Twenty-five posts about a device. */
function samplesOf({ device, advice, faults }: Topic, index: number): Sample[] {
  // A topic needs at least two faults, or this line throws, and at least four pieces of advice, or
  // the article about the delivery prints "undefined" for `advice[3]`.
  const [[fault, cause], [second, why]] = faults as [[string, string], [string, string]]
  // A text that starts with a tag is HTML already. `htmlOf` would escape its tags, and the reader
  // would see them as text.
  const article = (pictures: number, title: string, text: string): Sample => ({
    kind: CONTENT.article,
    title,
    pictures,
    text: text.startsWith('<') ? text : htmlOf(text),
  })
  // Only a question with a text gets a picture, since that text mentions photos.
  const question = (title: string, text = ''): Sample => ({
    kind: CONTENT.question,
    title,
    text,
    pictures: text ? 1 : 0,
  })
  // The film's URL and cover are added when the post is stored.
  const film = (title: string): Sample => ({ kind: CONTENT.film, title, text: '' })
  // The ending must suit the recipe, and it also decides the type shown in lists: a name with
  // "vsdx" is listed as VISIO.
  const data = (title: string, text: string, ending: string, recipe: Recipe): Sample => ({
    kind: CONTENT.dataPackage,
    title,
    text: htmlOf(text),
    file: { name: `${title}.${ending}`, recipe },
  })
  const help = '供电和网线都换过了，现场照片在下面，请各位帮忙看看。'
  const sheets = [{ title: device, text: advice }]

  // The other kinds of posts, in turn.
  const others: Parameters<typeof data>[] = [
    [`${device}接线图`, '端子号与设备标签一致。', 'jpg', { picture: { scene: 'cabinet', title: device } }],
    [`${device}培训课件`, '新人培训用，约二十分钟。', 'pptx', { slides: sheets }],
    [`${device}安装流程图`, '从进场到交付的每一步。', 'vsdx', { diagram: advice }],
    [`${device}点位底图`, '可以直接放进施工图。', 'dxf', { plan: [device, '机柜', '弱电井'] }],
    [`${device}调试命令`, '复制后按现场地址修改。', 'txt', { text: advice.join('\n') }],
    [`${device}资料合集`, '手册和故障代码表都在里面。', 'zip', { zip: [] }],
  ]
  // The seed picks from this list by position, so its order decides which kinds stand next to each
  // other in the feed. One package differs between topics: topic 0 takes the first of `others`,
  // and topic 7 the second, as 7 % 6 is 1.
  return [
    article(
      2,
      `${device}安装前要确认的四件事`,
      `<p>跑了十几个现场，返工最多的都是下面这几处。出发前看一遍，能省半天。</p>${list(advice)}`,
    ),
    question(`${device}${fault}，该从哪里查起？`, help),
    film(`${device}拆装演示`),
    article(
      3,
      `记一次${device}排障：${fault}`,
      `客户报修：${fault}。\n到场后先看供电，再换网线，都正常。最后发现原因是${cause}。\n处理完观察了半小时，又请客户自己试了两次，才签字离场。下次遇到同样的现象，先从这里查起。`,
    ),
    data(`${device}安装手册`, '含安装尺寸、接线说明和验收要点，适用于现行型号。', 'pdf', { pdf: sheets }),
    article(1, `${device}常见故障对照表`, `<p>按出现的次数排序，收藏备查。</p>${table(faults)}`),
    question(`${device}有没有适合新人的接线图？`),
    article(
      0,
      `新人第一次装${device}，师傅只说了一句话`,
      `第一次独立上门，紧张得把螺丝都拧花了。师傅在电话里只说了一句：${advice[0]}\n照着做，一次就过了验收。后来带新人，我也只说这一句。`,
    ),
    film(`${device}接线全过程`),
    question(`${device}${second}，有人遇到过吗？`, help),
    data(`${device}故障代码表`, '按现象查原因，可以直接筛选。', 'xlsx', {
      excel: [['现象', '原因'], ...faults],
    }),
    article(
      2,
      `${device}交付那天，这样讲客户听得懂`,
      `不要从参数讲起。先带客户走一遍现场，让他自己操作。\n再说维护：${advice[3]}\n最后留下联系方式和一页说明，贴在设备旁边。`,
    ),
    film(`三分钟学会调试${device}`),
    article(
      1,
      `雨季来临，${device}要做哪些检查`,
      `${advice[1]}\n${advice[2]}\n检查完拍照存档，下雨后再抽查三分之一。`,
    ),
    question(`冬天零下二十度，${device}能正常工作吗？`),
    data(`${device}施工方案模板`, '换上项目名称就能提交。', 'docx', { word: sheets }),
    article(
      4,
      `夜里抢修${device}，四十分钟恢复`,
      `现象是${second}。\n原因：${why}。\n带齐备件，先恢复再查因。`,
    ),
    film(`${device}清洁与保养`),
    article(
      3,
      `${device}巡检照片这样拍，一次通过`,
      '先全景，后近景；标签擦干净再拍；同一台设备的照片连着传。',
    ),
    question(`${device}验收时，客户一般会看哪几项？`),
    article(
      0,
      `${device}选型时容易忽略的三个参数`,
      '工作温度、防护等级、供电余量。前两个看铭牌，第三个自己算。',
    ),
    data(...others[index % others.length]!),
    film(`${device}常见故障复现`),
    question(`${device}的备件一般多久能到？`),
    article(2, `老小区改造，${device}怎样利旧`, `能留的线先测通断，不能留的整根换。\n${advice[0]}`),
  ]
}

const COMMENTS = [
  '写得很实在，昨天正好碰到，照着做就好了。',
  '请问这个型号和去年的接线一样吗？',
  '收藏了，明天培训用。',
  '我们这边冬天零下二十度，还要多加一条：先预热再上电。',
  '照片很清楚，谢谢分享！',
  '补充一下，改完参数记得保存，不然重启又回去了。',
]

/**
 * For questions, but not for their first answer, which names the cause.
 */
const ANSWERS = [
  '换一路供电试试，能先排除一半原因。',
  '我们上次是接头进水，吹干重做就好了。',
  '先升级固件，有一批出厂版本就是这样。',
  '把现场的型号和序列号发上来，我帮你查批次。',
]

seed('posts', ['circles', 'files'], () => {
  // A simple pseudo-random generator, so that the seeds are the same after each reset.
  let turn = 0
  // Returns a number from 0 to `count - 1`. The first call sets `turn` to 17, so `next(4)` gives
  // 1; the second sets it to 17 * 31 + 17 = 544, and `next(4)` gives 0.
  const next = (count: number) => (turn = (turn * 31 + 17) % 1009) % count
  const one = (words: string[]) => words[next(words.length)]!
  const authors = AUTHORS.map((account) => who(account)!)
  // Closed accounts neither like nor comment.
  const people = users.filter(({ closed }) => !closed)

  // The pictures are made once for each topic and shared by its posts. A topic whose circle
  // doesn't exist stops the seed here.
  const topics = TOPICS.map((topic, index) => ({
    topic,
    samples: samplesOf(topic, index),
    pictures: picturesOf(topic),
    circleNo: circles.find(({ name }) => name === topic.circle)!.id,
  }))

  /** The files that were shared last, which go into an archive. */
  const kept: string[] = []
  function keep({ name, recipe }: NonNullable<Sample['file']>): string {
    // The recipe of an archive is only a placeholder; its content is the last two files of any
    // topic, or fewer at the start. The archive's own code is added afterwards, so it can't
    // contain itself.
    const made = madeFile(name, 'zip' in recipe ? { zip: kept.slice(-2) } : recipe)
    kept.push(made.attachCode)
    return made.attachCode
  }

  /** Adds likes, comments and answers to a post. */
  function spread(post: Post, cause: string) {
    // About a quarter of the people like a post. A draw of 17 for the person at index 3 gives 20,
    // which is divisible by 4, so he does.
    const readers = people.filter((_, index) => (index + next(97)) % 4 === 0)
    // The views lie between 40 and 40 + 899 * 14 = 12,626, so lists may show both plain numbers
    // and those in "万".
    Object.assign(post, { views: 40 + next(900) * (1 + next(14)), likes: readers.map(({ id }) => id) })
    const author = users.get(post.authors[0])!
    // Up to three readers comment, two hours apart. The newest post is only two hours old, so its
    // second comment would lie in the future without the limit.
    readers.slice(0, next(4)).forEach((reader, index) =>
      at(Math.min(post.time + (index + 1) * 2 * HOUR, now()), () => {
        const answer = post.kind === CONTENT.question && !index
        const words = answer
          ? `多半是${cause}。先查这个，再考虑换设备。`
          : one(post.kind === CONTENT.question ? ANSWERS : COMMENTS)
        const { id } = addStoredComment(reader, post.id, words)
        // The author thanks the second reader, unless that is himself.
        if (index === 1 && author !== reader)
          addStoredComment(author, post.id, '谢谢，我再去看看。', { to: id })
      }),
    )
  }

  // The first topic only lends its number of samples, which is the same for all. Each round takes
  // one post from every topic, so the topics alternate in the feed.
  topics[0]!.samples.forEach((_, round) =>
    topics.forEach(({ topic, samples, pictures, circleNo }, index) => {
      // Mixes the kinds of posts.
      const { file, pictures: count = 0, ...words } = samples[(round + index * 2) % samples.length]!
      // Counts the posts from the newest on. It also shifts the pictures: place 3 with four
      // pictures takes indexes 3 to 6, which is why the list is doubled below.
      const place = round * topics.length + index
      // Steps of five through twelve authors reach each of them before one repeats within a round:
      // 0, 5, 10, 3 and so on.
      const author = authors[(place * 5 + round) % authors.length]!
      // One post in nine has a second author, the next in the list. Place 4 in round 0 has the
      // authors 8 and 9.
      const second = place % 9 === 4 ? [authors[(place * 5 + round + 1) % authors.length]!.id] : []
      // Place 0 is two hours old, place 10 is 72. `addPost` reads the time from the clock, so it
      // has to run inside `at`.
      const post = at(now() - (place * 7 + 2) * HOUR, () =>
        addPost(author, {
          ...words,
          categoryId: topic.category,
          state: 'published',
          authors: [author.id, ...second],
          // Half of the posts are for everybody.
          circleNo: (place + round) % 2 ? circleNo : '',
          pictures: [...pictures, ...pictures].slice(place % 4, (place % 4) + count),
          ...(words.kind === CONTENT.film && { ...filmOf(topic), cover: coverOf(topic, round) }),
          ...(file && { file: keep(file) }),
        }),
      )
      spread(post, topic.faults[round % 2]![1])
    }),
  )

  // The post to which a card in the chat leads.
  at(now() - 20 * DAY, () =>
    addPost(who('qx900004')!, {
      id: 'ZS260001',
      kind: CONTENT.article,
      title: '枪式摄像机夜视发白的三种原因',
      categoryId: '1',
      circleNo: '',
      text: htmlOf('镜头起雾：打开防水罩，换干燥剂。\n补光过强：离墙半米以上。\n防水罩反光：擦净内壁。'),
      state: 'published',
      pictures: topics[0]!.pictures,
    }),
  )
})
