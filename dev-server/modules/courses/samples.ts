/*
 * Builds complete releases from short descriptions and adds them to the store, both for the fixed
 * list of courses and for the exam of a week. publish() does the main work: it derives ids,
 * authors, dates and the cover, and calls courseOf() for the lessons. publishWeekly() reuses it
 * and then adds the week and its people. Dates are relative to the current time, so the courses
 * stay recent whenever they are created. Ids follow from the sample's id and positions, so the
 * order of courses and films matters.
 */
import { LESSON } from '../../../src/api/records/learning'
import { DAY, HOUR } from '../../../src/lib/time'
import { dirname, join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { date } from '../../../src/lib/date'
import { now } from '../../clock'
import { who } from '../../who'
import { madeOnce, storedOnce } from '../files'
import type { Sign } from '../files/signs'
import { releases, type CourseOf, type Lesson, type Release } from './model'
import { questionsOf, type About } from './questions'

/** The courses of the seeds. */

const assets = join(dirname(fileURLToPath(import.meta.url)), 'assets')
/** The films in the assets, with their length in seconds. */
const FILMS = { service: 16, height: 24, install: 40 } as const
/**
 * A film's key is also the name of its file, so a new entry needs a ".webm" of that name in the
 * assets.
 */
type Film = keyof typeof FILMS

const film = (name: Film) => storedOnce(join(assets, `${name}.webm`))

/** A course in short form: its name, its films, and the paragraphs of its text. */
type Written = [name: string, films: Film[], paper?: string[]]

/**
 * A text has no running time, so it gets a nominal one. The rule for finished lessons then accepts
 * it after 19 seconds.
 */
const PAPER_SECONDS = 20

/**
 * The course number is appended to the release's id, counting from 1: the second course of
 * "KC1004" is "KC10042".
 */
const courseOf = (release: string, [name, films, paper]: Written, place: number): CourseOf => {
  const id = `${release}${place + 1}`
  // Learning time is stored under these ids, so reordering films would move a user's progress to
  // another lesson. The kind keeps the first film and the text apart, as both have index 0.
  const lesson = (kind: Lesson['kind'], index: number): Omit<Lesson, 'name' | 'code' | 'seconds'> => ({
    id: `${id}${kind}${index}`,
    kind,
  })
  // Films are numbered from 1 in their names, but just when there are several.
  const lessons: Lesson[] = films.map((one, index) => ({
    ...lesson(LESSON.film, index),
    name: films.length > 1 ? `${name}（${index + 1}）` : name,
    code: film(one),
    seconds: FILMS[one],
  }))
  if (paper) {
    // Two sheets: the text, then a recap with the paragraphs in reverse. reverse() works in place,
    // hence the copy; otherwise the first sheet would be turned round too.
    const sheets = [0, 1].map((half) => ({
      title: half ? `${name} · 要点回顾` : name,
      text: half ? [...paper].reverse() : paper,
    }))
    lessons.push({
      ...lesson(LESSON.paper, 0),
      name: `${name}讲义.pdf`,
      seconds: PAPER_SECONDS,
      code: madeOnce(`${name}讲义.pdf`, { pdf: sheets }),
    })
  }
  return { id, name, introduction: `学完“${name}”，您就能在现场独立完成这一步。`, lessons }
}

export interface Sample {
  /**
   * Needs a prefix of two letters, since publish() replaces it to form the exam's id.
   */
  id: string
  name: string
  /** What its cover shows. */
  sign: Sign
  /**
   * Either a main category such as "2" or a subcategory such as "22"; a search for "2" finds both.
   */
  category: string
  /**
   * Marks joined by ",", such as "1,2"; empty if left out.
   */
  level?: string
  /**
   * Empty for training at a place, which has no lessons.
   */
  courses: Written[]
  /**
   * The topic from which the questions are taken; without it there is no exam.
   */
  exam?: About
  /**
   * The number of attempts, 3 if left out.
   */
  tries?: number
  /** The number of days until its exam can be taken. */
  opensIn?: number
  certificate?: Release['certificate']
  must?: boolean
  /** The course is only for the members of this circle. */
  circleNo?: string
  /** The number of days until it takes place, the address, and the number of seats. */
  place?: [inDays: number, address: string, quota: number]
}

/**
 * Resolved through who() when a course is published; entries without a user are left out.
 */
const AUTHORS = ['qx900011', 'qx900012', 'qx900013', '13900000001', 'qx900014', '13900000011']

/** `place`: the index in the list; the first ones are the newest. */
export function publish(sample: Sample, place: number): Release {
  const { id, name, sign, category, level = '', must, certificate, circleNo } = sample
  // The start moves through the first five entries, and one course in four gets two authors. Place
  // 3 takes the fourth and fifth; place 19 starts at the fifth and so reaches the last one.
  const authors = AUTHORS.slice(place % 5, (place % 5) + (place % 4 === 3 ? 2 : 1))
  // The defaults keep the code below simple for online courses; their values aren't used, as
  // `place` is added just when the sample has one.
  const [inDays = 0, address = '', quota = 0] = sample.place ?? []
  // Training starts at 9:00 and lasts 8 hours, until 17:00. Sign-up closes a day before it begins.
  const begin = at(inDays, 9)
  // Place 0 was published 1 day ago, place 1 4 days ago and place 2 7 days ago, so the list order
  // is also the order from new to old. The exam of "KC1001" becomes "KS1001". Parts that the
  // sample lacks are spread as undefined and add no key.
  return releases.add({
    id,
    name,
    categoryId: category,
    level,
    time: now() - (place * 3 + 1) * DAY,
    certificate,
    must,
    circleNo,
    introduction: sample.place
      ? '<p>讲师现场带教，每人动手操作一遍。</p><p>请自带安全帽和绝缘鞋，提前十分钟签到。午餐由主办方安排。</p>'
      : `<p>${name}由一线工程师和讲师共同录制，每一节都来自真实的现场。</p><p>适合刚接触这类工作的工程师，也适合想把做法理顺的老师傅。学习时长会自动累计，随时可以停下，下次接着学。</p>`,
    cover: madeOnce(`${name}.jpg`, {
      picture: { scene: sign, width: 960, height: 540 },
    }),
    authors: authors.flatMap((author) => who(author)?.id ?? []),
    courses: sample.courses.map((one, index) => courseOf(id, one, index)),
    ...(sample.exam && {
      exam: {
        id: `KS${id.slice(2)}`,
        name: `${name}考试`,
        tries: sample.tries ?? 3,
        questions: questionsOf(sample.exam, id),
        ...(sample.opensIn && { opens: at(sample.opensIn, 9) }),
      },
    }),
    ...(sample.place && {
      place: { address, begin, end: begin + 8 * HOUR, applyUntil: begin - DAY, quota },
    }),
  } as Release)
}

/**
 * The hour is local time. Negative days give a past date, and setHours() returns the timestamp in
 * milliseconds.
 */
function at(inDays: number, hour: number): number {
  const time = new Date(now() + inDays * DAY)
  return time.setHours(hour, 0, 0, 0)
}

/**
 * The topics of the weekly exams, which take turns in this order.
 */
const ABOUT: [string, About, Sign][] = [
  ['临时用电', 'safety', 'fuses'],
  ['上门礼仪', 'service', 'talk'],
  ['登高作业', 'height', 'ladder'],
  ['支架与布线', 'install', 'wiring'],
  ['地址与口令', 'network', 'switch'],
]

/** Creates the exam for the week that contains `time`, for these people. */
export function publishWeekly(people: string[], time = now()): Release {
  const monday = new Date(time)
  // getDay() is 0 on Sunday. Adding 6 modulo 7 gives the days since Monday: 0 on Monday, 2 on
  // Wednesday and 6 on Sunday, so Sunday belongs to the week that is ending.
  monday.setDate(monday.getDate() - ((monday.getDay() + 6) % 7))
  const begin = monday.setHours(0, 0, 0, 0)
  // Built from the Monday, so calls during the same week arrive at the same id and find the
  // existing exam.
  const id = `KW${date(begin, 'yyyyMMdd')}`
  const known = releases.get(id)
  if (known) {
    // A repeated call adds just the people who aren't listed yet, so nobody appears twice and the
    // exam itself stays as it is.
    known.weekly!.for.push(...people.filter((one) => !known.weekly!.for.includes(one)))
    return known
  }
  // Successive Mondays give successive numbers, so the topic changes weekly and returns after five
  // weeks.
  const week = Math.round(begin / (7 * DAY))
  const [name, about, sign] = ABOUT[week % ABOUT.length]!
  // publish() knows nothing of weeks, so its result is added again under the same id with `weekly`
  // set. Without that field offered() would list the exam for everybody. Its `time` is replaced by
  // the Monday, and the end falls on Sunday at 23:59:59.
  return releases.add({
    ...publish(
      {
        id,
        name: `每周一考：${name}`,
        sign,
        category: '2',
        exam: about,
        courses: [[`本周要点：${name}`, [], ['请先读完讲义，再参加考试。', '本周考试截止到周日晚上。']]],
      },
      week % 9,
    ),
    weekly: { begin, end: begin + 7 * DAY - 1000, for: people },
    time: begin,
  })
}

/**
 * The position of an entry sets its age and authors, so inserting one shifts those after it. Ids
 * must be unique after their first two letters too, because exam ids keep just that part. Training
 * dates are counted in days from now: 12 lies ahead, while -6 shows a course that is over.
 */
export const SAMPLES: Sample[] = [
  {
    id: 'KC1001',
    name: '安全生产基础',
    sign: 'hardhat',
    category: '2',
    exam: 'safety',
    courses: [
      [
        '进场前的安全检查',
        ['height'],
        ['安全帽、工牌、绝缘鞋，一样都不能少。', '先问清现场的危险点，再动工具。'],
      ],
    ],
    certificate: { domainId: '1', basic: true, months: 24 },
  },
  {
    id: 'KC1002',
    name: '客户服务规范',
    sign: 'talk',
    category: '3',
    exam: 'service',
    courses: [['上门服务三步走', ['service']]],
    certificate: { domainId: '1', basic: true, months: 24 },
  },
  {
    id: 'KC1003',
    name: '高处作业基础',
    sign: 'ladder',
    category: '2',
    exam: 'height',
    courses: [['两米以上怎么干', ['height'], ['高挂低用，先挂钩再移动。', '六级大风、雷雨天气一律停工。']]],
    certificate: { domainId: '1', basic: true, months: 12 },
  },
  {
    id: 'KC1004',
    name: '视频监控安装工程师',
    sign: 'camera',
    category: '1',
    exam: 'install',
    courses: [
      ['选点与支架', ['install']],
      ['布线与标识', [], ['网线两端贴同样的标签，并留出余量。', '强弱电分开走线，间距不小于三十厘米。']],
      ['调试与验收', ['service'], ['画面、录像、回放逐项确认。', '请客户自己操作一遍再签字。']],
    ],
    certificate: { domainId: '2', basic: false, months: 36 },
  },
  {
    id: 'KC1005',
    name: '门禁通行调试工程师',
    sign: 'door',
    category: '4',
    exam: 'network',
    opensIn: 9,
    courses: [
      ['读卡器与控制器', ['install']],
      ['权限与时间段', [], ['先建部门，再导入人员。', '节假日的时间段要单独设置。']],
    ],
    certificate: { domainId: '3', basic: false, months: 36 },
  },
  {
    id: 'KC1006',
    name: '项目现场负责人',
    sign: 'checklist',
    category: '5',
    exam: 'service',
    tries: 1,
    courses: [['一天怎么排', ['service'], ['前一晚确认材料和人员。', '收工前对一遍进度和照片。']]],
    certificate: { domainId: '4', basic: false, months: 0 },
  },
  {
    id: 'KC2001',
    circleNo: 'QZ101',
    name: '半球摄像机安装全流程',
    sign: 'dome',
    category: '11',
    level: '2',
    exam: 'install',
    courses: [
      ['开箱与核对', ['install']],
      ['开孔与固定', ['height'], ['石膏板吊顶要加固定板。', '开孔前确认上方没有管线。']],
      ['角度与对焦', ['install']],
    ],
  },
  {
    id: 'KC2002',
    name: '配电箱里的那些事',
    sign: 'fuses',
    category: '22',
    level: '1,2',
    exam: 'safety',
    must: true,
    courses: [['断电、验电、挂牌', ['height'], ['三步都做完才能动手。', '谁挂牌，谁取牌。']]],
  },
  {
    id: 'KC2003',
    name: '苏州实训：车牌识别一体机拆装',
    sign: 'barrier',
    category: '13',
    courses: [],
    place: [12, '江苏省苏州市吴中区星湖街 328 号实训中心二楼 203 教室', 24],
  },
  {
    id: 'KC2004',
    name: '读卡器接线不再出错',
    sign: 'wiring',
    category: '12',
    level: '1',
    courses: [['韦根与四八五', ['install'], ['线色对照表请打印后贴在工具箱里。']]],
  },
  {
    id: 'KC2005',
    name: '客户现场怎么说话：从进门到离开的二十个真实场景和应对方法',
    sign: 'talk',
    category: '31',
    exam: 'service',
    courses: [
      ['进门前三分钟', ['service']],
      ['客户不满意的时候', [], ['先听完，再回答。', '能当场解决的当场解决。']],
    ],
  },
  {
    id: 'KC2006',
    name: '验收资料一次通过',
    sign: 'checklist',
    category: '32',
    level: '1',
    courses: [
      ['照片怎么拍', ['install']],
      ['验收单怎么填', [], ['序列号以铭牌为准。', '每一项都要有结论。']],
    ],
  },
  {
    id: 'KC2007',
    name: '平台上线前的十项检查',
    sign: 'recorder',
    category: '41',
    exam: 'network',
    courses: [['检查清单', [], ['口令、时间、地址、存储，逐项打勾。']]],
  },
  {
    id: 'KC2008',
    circleNo: 'QZ108',
    name: '交换机指示灯告诉您什么',
    sign: 'switch',
    category: '42',
    courses: [['看灯排障', ['install']]],
  },
  {
    id: 'KC2009',
    name: '南京实训：高处作业实操',
    sign: 'ladder',
    category: '21',
    courses: [],
    place: [-6, '江苏省南京市江宁区秣陵街道技能培训基地', 16],
  },
  {
    id: 'KC2010',
    circleNo: 'QZ111',
    name: '小团队如何排班',
    sign: 'calendar',
    category: '51',
    level: '1',
    courses: [['一张表排一周', [], ['先排距离，再排技能。', '每个人每周至少休息一天。']]],
  },
  {
    id: 'KC2011',
    name: '报价单里最容易漏掉的五项',
    sign: 'price',
    category: '52',
    courses: [['成本从哪里来', [], ['登高车、垃圾清运、停车费、二次上门、税费。']]],
  },
  {
    id: 'KC2012',
    name: '车位相机调试',
    sign: 'parking',
    category: '13',
    exam: 'install',
    courses: [
      ['安装高度与角度', ['install']],
      ['引导屏联动', ['service']],
    ],
  },
  {
    id: 'KC2013',
    name: '梯子的正确用法',
    sign: 'ladder',
    category: '21',
    level: '1',
    courses: [['七十五度', ['height']]],
  },
  {
    id: 'KC2014',
    name: '枪式摄像机室外防雷与接地',
    sign: 'lightning',
    category: '11',
    courses: [['先接地，再上电', ['height'], ['接地电阻不大于四欧姆。']]],
  },
]
