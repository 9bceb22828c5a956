import { effectScope, watch } from 'vue'
import { now } from '@/lib/time'
import { desk } from '../desk'
import { nowhere } from './finder'
import type { Place } from './place'

/** What the phone tells while it looks for its position. */
export interface Looking {
  /** A position. Only a desk's has an address already. */
  found: (place: Place) => void
  /** There is no position just now, as in a basement. */
  lost: () => void
  /** The user doesn't let the app know where he is. */
  refused: () => void
}

/** Looks for the phone's position until the returned function is called. */
export function look(told: Looking): () => void {
  const scope = effectScope(true)
  // On a desk, the phone may be carried elsewhere meanwhile.
  scope.run(() =>
    watch(
      () => desk.place,
      (place, _, atEnd) => atEnd(place === 'browser' ? askBrowser(told) : askDesk(place, told)),
      { immediate: true, flush: 'sync' },
    ),
  )
  return () => scope.stop()
}

function askDesk(place: typeof desk.place, told: Looking): () => void {
  let ended = false
  void import('../desk/places').then(({ PLACES }) => {
    if (ended) return
    if (place === 'refused') return told.refused()
    if (place === 'off') return told.lost()
    const found = typeof place === 'object' ? place : PLACES[place]
    if (found) told.found({ ...found, time: now() })
  })
  return () => void (ended = true)
}

function askBrowser(told: Looking): () => void {
  const { geolocation, permissions } = navigator
  let ended = false
  let id: number
  function start() {
    // The first position may be one that the phone still knew, so its own time counts. Later ones are new, whatever a
    // phone with a wrong clock says.
    let isFirst = true
    id = geolocation.watchPosition(
      async ({ coords, timestamp }) => {
        const age = isFirst ? Math.max(0, Date.now() - timestamp) : 0
        isFirst = false
        const place = await placeOf(coords, now() - age)
        if (!ended) told.found(place)
      },
      ({ code }) => (code === 1 ? told.refused() : told.lost()),
      { enableHighAccuracy: true },
    )
  }
  start()

  // A refusal ends the search for good. It begins anew when the user has changed his mind.
  let permission: PermissionStatus | undefined
  const changed = () => {
    if (permission?.state !== 'granted') return
    geolocation.clearWatch(id)
    start()
  }
  void permissions?.query({ name: 'geolocation' }).then(
    (status) => {
      if (ended) return
      permission = status
      status.addEventListener('change', changed)
    },
    () => {},
  )
  return () => {
    ended = true
    permission?.removeEventListener('change', changed)
    geolocation.clearWatch(id)
  }
}

async function placeOf(found: GeolocationCoordinates, time: number): Promise<Place> {
  // The fields of the browser's object are getters of its prototype, so it can't be spread.
  const point: [number, number] = [found.longitude, found.latitude]
  const { default: gcoord } = await import('gcoord')
  // Rounded to 10 cm: more digits would only fill watermarks.
  const [longitude, latitude] = gcoord
    .transform(point, gcoord.WGS84, gcoord.GCJ02)
    .map((one) => Number(one.toFixed(6))) as [number, number]
  const rest = { altitude: found.altitude ?? 0, accuracy: found.accuracy, speed: found.speed ?? 0 }
  return { type: 'gcj02', latitude, longitude, ...rest, address: nowhere, fix: true, time }
}
