import { hasInjectionContext, inject, ref, watch } from 'vue'
import { distance } from '@/lib/distance'
import { thisMinute } from '@/lib/day'
import { pageLife, whenOnline } from '@/lib/online'
import { MINUTE, now } from '@/lib/time'
import { desk } from '../desk'
import { emit } from '../events'
import { inFront } from '../pages/front'
import { storage } from '../storage'
import { findAddress, nowhere } from './finder'
import { look } from './phone'
import { isOld, type Place } from './place'

export {
  isOld,
  placeToRead,
  placeWords,
  timeOfOld,
  type Place,
  type PlaceAddress,
  type PlaceWords,
} from './place'

declare module '../events' {
  interface AppEvents {
    /** The user doesn't let the app know where he is; the payload says so in words. */
    locationRefused: string
  }
}

const noFix = (): Place => ({
  type: 'gcj02',
  altitude: 0,
  latitude: 34.81658,
  longitude: 113.789481,
  speed: 0,
  accuracy: 30,
  address: {
    country: '中国',
    province: storage.get<string>('orderAddress') || '虚拟地址',
    city: '-',
    district: '定位',
    street: '获取异常',
    streetNum: ' ',
    poiName: ' ',
    cityCode: '0371',
  },
  fix: false,
  time: now(),
})

/** Somebody whom the phone finds nowhere still counts as where it found him last, but not for longer than this. */
const STAYS = 10 * MINUTE
const isOver = (place?: Place): boolean => thisMinute() - (place?.time ?? Infinity) >= STAYS
/** The phone goes on looking for so long after it was asked, so that a late position is there at the next question. */
const AFTERWARDS = MINUTE / 2

let newest: Place | undefined
type News = 'found' | 'lost' | 'refused'
/** What the phone has told since it began to look. Before that it may have been carried elsewhere. */
let told: News | undefined
/** The last search found nothing, and the phone looks on. */
let inVain = false
const listeners = new Set<(news: News) => void>()

function tell(news: News): void {
  // Who goes into a basement is still where he was a moment ago.
  if (news !== 'lost' || told !== 'found') told = news
  // Who takes the permission back isn't to be found where he was before.
  if (news === 'refused') newest = undefined
  for (const listener of Array.from(listeners)) listener(news)
}

const isRecent = () => !!newest && !isOld(newest)
const isPresent = () => told === 'found' && isRecent()

/**
 * Answers where the phone is now, with its address. It answers after 4 s at the latest: if there is no new position,
 * with the last one, whose words then name its time, or else with a placeholder with `fix: false`. Rejects only when
 * the user refuses the app his location, with `{errMsg, refused: true}`.
 */
export async function getLocation({ patience = 4000 } = {}): Promise<Place> {
  const release = need()
  try {
    if (!isPresent()) {
      if (told) begin()
      // Nobody waits long for what is hardly better than the last position, or can hardly be found.
      await settled(isRecent() ? 300 : inVain ? patience / 4 : patience)
      inVain = !isRecent()
    }
    const place = isRecent() ? newest : (unnamed ?? newest)
    return place && !isOver(place) ? place : noFix()
  } finally {
    setTimeout(release, AFTERWARDS)
  }
}

/** Waits for a new position, or until there is no hope for one. */
async function settled(patience: number): Promise<void> {
  let end = (_news?: News) => {}
  const timers: ReturnType<typeof setTimeout>[] = []
  const news = new Promise<News | undefined>((resolve) => (end = resolve))
  const listener = (news: News) => {
    if (news === 'refused' || isPresent()) end(news)
    // Some phones say so, and have a position a moment later.
    else if (news === 'lost') timers.push(setTimeout(end, 1000))
  }
  listeners.add(listener)
  void asked().then(() => timers.push(setTimeout(end, patience)))
  const last = await news
  listeners.delete(listener)
  timers.forEach(clearTimeout)
  if (last !== 'refused') return
  const errMsg = '未获得定位权限'
  emit('locationRefused', errMsg)
  throw { errMsg, refused: true }
}

/** Waits while the phone asks its user for the permission: nobody reads and answers the question in 4 s. */
async function asked(): Promise<void> {
  // An iPhone may report that it will ask, though it has the permission.
  if (desk.place !== 'browser' || newest) return
  const permission = await navigator.permissions?.query({ name: 'geolocation' }).catch(() => undefined)
  if (permission?.state !== 'prompt') return
  await new Promise((resolve) => {
    permission.addEventListener('change', resolve, { once: true })
    // Some phones never report the answer.
    setTimeout(resolve, 20_000)
  })
}

/**
 * For pages whose users store a place: the phone goes on looking while the page shows, so that `getLocation` answers at
 * once. Hands on each new place, the placeholder when the last one doesn't count any more, and undefined when the user
 * takes the permission back.
 */
export function followLocation(
  hear: (place: Place | undefined) => void,
  wanted: () => boolean = () => true,
): void {
  const page = hasInjectionContext() ? inject(pageLife, undefined) : undefined
  watch(
    () => wanted() && (page?.shown() ?? true),
    (follows, _, atEnd) => {
      if (!follows) return
      const release = need()
      const listener = (news: News) => news !== 'lost' && hear(newest)
      listeners.add(listener)
      const letGo = watch(
        () => isOver(newest),
        (over) => over && hear(noFix()),
      )
      atEnd(() => {
        letGo()
        listeners.delete(listener)
        release()
      })
    },
    { immediate: true },
  )
}

// ---- Looking, while somebody needs it and the app is in front ----

const needs = ref(0)
function need(): () => void {
  needs.value++
  return () => void needs.value--
}

let stop = () => {}
let again: ReturnType<typeof setTimeout> | undefined
function search(): void {
  stop()
  const found = (place: Place) => {
    // Some phones tell nothing while they aren't moved.
    clearTimeout(again)
    again = setTimeout(search, 1.5 * MINUTE)
    void name(place)
  }
  const end = look({ found, lost: () => tell('lost'), refused: () => tell('refused') })
  stop = () => {
    clearTimeout(again)
    end()
  }
}
function begin(): void {
  told = undefined
  search()
}
watch(
  () => needs.value > 0 && inFront.value,
  (looks) => {
    inVain = false
    if (looks) begin()
    else stop()
  },
  { flush: 'sync' },
)

// ---- The address of a position ----

/** An address holds for so many metres around. */
const AROUND = 50
/** The last place whose address was found. */
let named: Place | undefined
/** The newest position, while its address is looked up. */
let unnamed: Place | undefined
/** When the last lookup failed. */
let failed = 0
/** Positions are numbered: a slow answer about an earlier one doesn't replace the newest. */
let count = 0
let last = 0

async function name(place: Place): Promise<void> {
  const number = ++count
  const take = (address = nowhere) => {
    if (number < last) return
    last = number
    newest = { ...place, address }
    tell('found')
  }
  if (place.address !== nowhere) return take(place.address)
  if (named && distance(named, place) < AROUND) return take(named.address)
  if (Math.abs(now() - failed) < 10_000) return take()
  const isBusy = !!unnamed
  unnamed = place
  if (isBusy) return
  const slow = setTimeout(take, 4000)
  const address = await findAddress(place.latitude, place.longitude).catch(() => undefined)
  clearTimeout(slow)
  const next = unnamed
  unnamed = undefined
  if (address) named = { ...place, address }
  else failed = now()
  take(address)
  // The phone has moved on meanwhile.
  if (next !== place) void name(next)
}

// Without a network, the position is known but not its address.
whenOnline(() => {
  failed = 0
  if (needs.value && newest?.address === nowhere) void name(newest)
})
