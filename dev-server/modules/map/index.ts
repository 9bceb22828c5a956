/*
 * Answers the dev server's map requests: place search, address to position, position to address,
 * and map tiles as SVG. The first three are registered through `on`, open to visitors, and pass
 * their cleaned input to the functions of `places`. Tiles come from a plain GET route that reads
 * its three numbers from the path.
 */
import { addressOfPoint, pointOfAddress, searchPlaces } from '../../../src/api/map'
import type { GeoPoint } from '../../../src/api/records/place'
import { on, refuse } from '../../on'
import { web } from '../../web'
import { tile } from './ground'
import { geocode, regeocode, search } from './places'

function pointOf(data: Partial<GeoPoint>): GeoPoint {
  // A missing coordinate becomes NaN and is refused, so the functions behind get finite numbers
  // only.
  const [latitude, longitude] = [Number(data.latitude), Number(data.longitude)]
  if (!Number.isFinite(latitude) || !Number.isFinite(longitude)) refuse('坐标无效')
  return { latitude, longitude }
}

on(searchPlaces, ({ data }) => ({ poiList: search(String(data.keyword ?? ''), pointOf(data)) }), {
  visitors: true,
})
on(pointOfAddress, ({ data }) => geocode(String(data.address ?? '')), { visitors: true })
on(addressOfPoint, ({ data }) => regeocode(pointOf(data)), { visitors: true })

web.get('/api/map/:zoom/:column/:row', (context) => {
  const [zoom, column, row] = ['zoom', 'column', 'row'].map((name) =>
    Number.parseInt(context.req.param(name) ?? '', 10),
  )
  // A part that isn't a number is NaN, which fails each comparison, so it ends in the 404 too.
  if (!(zoom! >= 0 && zoom! <= 19 && column! >= 0 && row! >= 0)) return context.text('', 404)
  return context.body(tile(zoom!, column!, row!), 200, {
    'content-type': 'image/svg+xml',
    'cache-control': 'public, max-age=604800',
  })
})
