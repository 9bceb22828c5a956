/*
 * Serves the salons of circles and signs guests up or off. Whether a salon is ahead, running or
 * over isn't stored: it follows from its times and the clock at each request, and so does whether
 * the recording is given out. Lists and the single salon share one conversion for the reader,
 * while the sharing page gets its own form with the text.
 */
import { focusSalon, getSalonById, getSalonPage, getSolonByCircleNo } from '../../../src/api/feeds'
import { SALON, type Salon } from '../../../src/api/records/community'
import { date } from '../../../src/lib/date'
import { now } from '../../clock'
import { on, page, refuse } from '../../on'
import { collection } from '../../store'
import { users, type User } from '../../who'
import { asAuthor, circles } from '../community'
import { shares } from '../content'
import { downloadAddress } from '../files'

/** An event of a circle with a talk and questions. */
export interface StoredSalon {
  id: string
  title: string
  /** The file code of its picture. */
  picture: string
  circleNo: string
  speakerId: string
  begin: number
  end: number
  address: string
  /** As HTML. */
  text: string
  /** The URL of the recording. */
  film: string
  /** The ids of the people who have signed up. */
  guests: string[]
}
export const salons = collection<StoredSalon>('salons')

/**
 * The content stays empty here and is filled in only for a single salon. The speaker must be a
 * known user, whereas a missing circle just gives an empty name. At exactly the begin the state is
 * already running.
 */
function shown(one: StoredSalon, user?: User): Salon {
  const { begin, end } = one
  return {
    salonId: one.id,
    title: one.title,
    salonImg: one.picture,
    circleNo: one.circleNo,
    circleName: circles.get(one.circleNo)?.name ?? '',
    speaker: asAuthor(users.get(one.speakerId)!, user),
    beginTime: date(begin),
    endTime: date(end),
    address: one.address,
    content: '',
    videoUrl: end < now() ? one.film : '',
    state: now() < begin ? SALON.ahead : now() < end ? SALON.running : SALON.over,
    focusNum: one.guests.length,
    isFocus: user && one.guests.includes(user.id) ? '1' : '0',
  }
}

shares.push((number) => {
  const one = salons.get(number)
  if (!one) return undefined
  // Spreading a false or empty value adds nothing, so before the end the answer has no `film` key
  // at all.
  const { title, text, begin, address, picture, end, film } = one
  return {
    title,
    text,
    facts: `${date(begin, 'M月d日 hh:mm')}　${address}`,
    pictures: [downloadAddress(picture)],
    ...(end < now() && film && { film }),
  }
})

/** The next events first, then the past ones, the newest first. */
function sorted(found: StoredSalon[]): StoredSalon[] {
  // A running salon isn't over, so it stands before those ahead, having begun earlier. Salons 6,
  // -30, 3 and -12 days away come out as 3, 6, -12, -30.
  const isOver = ({ end }: StoredSalon) => end < now()
  return [
    ...found.filter((one) => !isOver(one)).sort((a, b) => a.begin - b.begin),
    ...found.filter(isOver).sort((a, b) => b.begin - a.begin),
  ]
}

on(
  getSolonByCircleNo,
  ({ data, user }) =>
    sorted(salons.filter((one) => one.circleNo === data.circleNo)).map((one) => shown(one, user)),
  { visitors: true },
)

/**
 * refuse doesn't return, so callers always go on with a salon.
 */
const salonAt = (id: string) => salons.get(id) ?? refuse('该沙龙已取消')
on(
  getSalonById,
  ({ data, user }) => {
    const one = salonAt(data.salonId)
    return { ...shown(one, user), content: one.text }
  },
  { visitors: true },
)

on(
  getSalonPage,
  ({ data, user }) => {
    // Without a keyword the word is empty, which every title includes, so all salons are found.
    const word = data.keyword?.trim() ?? ''
    // The word "沙龙" finds all of them.
    const found = salons.filter(({ title }) => `沙龙 ${title}`.includes(word))
    const { list, total } = page(sorted(found), data)
    return { list: list.map((one) => shown(one, user)), total }
  },
  { visitors: true },
)

on(focusSalon, ({ data, user }) => {
  const one = salonAt(data.salonId)
  if (one.end < now()) refuse('该沙龙已结束')
  // The user is taken out first in either case, so signing up twice leaves one entry, and signing
  // off without being a guest changes nothing.
  const others = one.guests.filter((id) => id !== user.id)
  one.guests = data.type === '1' ? [...others, user.id] : others
})
