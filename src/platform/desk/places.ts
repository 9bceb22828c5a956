/*
 * Builds the positions that the simulated phone can report, keyed by the names that `desk.place`
 * may hold. One helper fills in what they share, so an entry gives only its coordinates and
 * address.
 */
import type { Place, PlaceAddress } from '../location/place'

/**
 * Nothing is converted here: coordinates must already be GCJ-02, since raw GPS values (WGS-84)
 * would land hundreds of metres off in China.
 */
const place = (
  latitude: number,
  longitude: number,
  address: Omit<PlaceAddress, 'country'>,
): Omit<Place, 'time'> => ({
  type: 'gcj02',
  latitude,
  longitude,
  altitude: 6,
  accuracy: 12,
  speed: 0,
  address: { country: '中国', ...address },
  fix: true,
})

/**
 * Kunshan shares this too: it is a county-level city under Suzhou, so its name goes into
 * `district`.
 */
const suzhou = { province: '江苏省', city: '苏州市', cityCode: '0512' }

/**
 * The places that the desk offers as the phone's position. The development server's sites stand at and around the
 * first one.
 */
export const PLACES: Record<string, Omit<Place, 'time'>> = {
  园区现场: place(31.27428, 120.73859, {
    ...suzhou,
    district: '吴中区',
    street: '星湖街',
    streetNum: '218号',
    poiName: '云栖里商业广场',
  }),
  三公里外: place(31.30116, 120.74402, {
    ...suzhou,
    district: '吴中区',
    street: '现代大道',
    streetNum: '88号',
    poiName: '湖东公交首末站',
  }),
  昆山: place(31.38497, 120.98112, {
    ...suzhou,
    district: '昆山市',
    street: '前进中路',
    streetNum: '266号',
    poiName: '昆山人民广场',
  }),
  北京: place(39.90872, 116.39748, {
    province: '北京市',
    city: '北京市',
    cityCode: '010',
    district: '东城区',
    street: '东长安街',
    streetNum: '',
    poiName: '天安门广场',
  }),
  乌鲁木齐: place(43.79385, 87.61729, {
    province: '新疆维吾尔自治区',
    city: '乌鲁木齐市',
    cityCode: '0991',
    district: '天山区',
    street: '人民路',
    streetNum: '58号',
    poiName: '南门体育馆',
  }),
}
