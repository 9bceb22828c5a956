/*
 * Translates between texts and positions with fixed tables instead of a map service. `search`
 * looks through the detailed table NEARBY, and `geocode` tries the sites of the orders before that
 * table. `regeocode` goes the other way and measures against both tables, so a point far from the
 * detailed places still gets a province and a city. The functions only read the tables and keep no
 * state between calls.
 */
import type { AddressParts, FoundPlace, GeoPoint } from '../../../src/api/records/place'
import { distance } from '../../../src/lib/distance'
import { sites } from '../orders/model'

interface Place extends AddressParts, GeoPoint {}

/**
 * Latitude comes before longitude. Both are plain numbers, so the type check doesn't notice if a
 * row has them swapped.
 */
const place = (
  [province, city, cityCode]: [string, string, string],
  district: string,
  street: string,
  streetNum: string,
  poiName: string,
  latitude: number,
  longitude: number,
): Place => ({
  country: '中国',
  province,
  city,
  cityCode,
  district,
  street,
  streetNum,
  poiName,
  latitude,
  longitude,
})

/**
 * Without the annotation this would be a `string[]`, which `place` doesn't accept as its first
 * argument.
 */
const SUZHOU: [string, string, string] = ['江苏省', '苏州市', '0512']

/** Places around the seeded sites. */
const NEARBY: Place[] = [
  place(SUZHOU, '吴中区', '星湖街', '218号', '云栖里商业广场', 31.27428, 120.73859),
  place(SUZHOU, '吴中区', '星湖街', '300号', '澄湖智造园', 31.27782, 120.73704),
  place(SUZHOU, '吴中区', '星湖街', '386号', '锦澜便利星湖街店', 31.28115, 120.73621),
  place(SUZHOU, '吴中区', '若水路', '88号', '若水路公交站', 31.27183, 120.73432),
  place(SUZHOU, '吴中区', '翰林路', '12号', '高教区生活广场', 31.26643, 120.72804),
  place(SUZHOU, '吴中区', '林泉街', '399号', '独墅湖文体馆', 31.26912, 120.74411),
  place(SUZHOU, '吴中区', '金鸡湖大道', '1355号', '国际科技园', 31.29224, 120.73126),
  place(SUZHOU, '吴中区', '金鸡湖大道', '99号', '云栖里项目中心仓', 31.28951, 120.72213),
  place(SUZHOU, '吴中区', '现代大道', '88号', '湖东公交首末站', 31.30116, 120.74402),
  place(SUZHOU, '吴中区', '苏州大道', '168号', '湖畔会展中心', 31.31702, 120.70655),
  place(SUZHOU, '吴中区', '中山东路', '70号', '木渎老街', 31.25862, 120.51936),
  place(SUZHOU, '姑苏区', '太监弄', '28号', '观前街', 31.31092, 120.62742),
  place(SUZHOU, '姑苏区', '金门路', '99号', '石路步行街', 31.31437, 120.60213),
  place(SUZHOU, '姑苏区', '车站路', '27号', '苏州站南广场', 31.32962, 120.60991),
  place(SUZHOU, '虎丘区', '塔园路', '181号', '狮山天街', 31.29608, 120.56477),
  place(SUZHOU, '相城区', '相城大道', '2188号', '相城文化中心', 31.37421, 120.63844),
  place(SUZHOU, '相城区', '金澄路', '56号', '太平老街', 31.43216, 120.68517),
  place(SUZHOU, '相城区', '澄阳路', '116号', '澄阳路物流园', 31.40217, 120.63918),
  place(SUZHOU, '吴江区', '宝塔街', '1号', '震泽古镇游客中心', 30.91387, 120.49304),
  place(SUZHOU, '吴江区', '中山南路', '1988号', '吴江体育馆', 31.15163, 120.64527),
  place(SUZHOU, '昆山市', '前进中路', '266号', '鹿城体育中心', 31.38572, 120.98034),
  place(SUZHOU, '昆山市', '前进中路', '202号', '昆山人民广场', 31.38497, 120.98112),
]

/** One place for each province, so that every position in the country gets an address. */
const CITIES: Place[] = (
  [
    ['北京市', '北京市', '010', '东城区', '东长安街', 39.90872, 116.39748],
    ['天津市', '天津市', '022', '和平区', '南京路', 39.11736, 117.20095],
    ['河北省', '石家庄市', '0311', '长安区', '中山东路', 38.04276, 114.5143],
    ['山西省', '太原市', '0351', '迎泽区', '迎泽大街', 37.87059, 112.55067],
    ['内蒙古自治区', '呼和浩特市', '0471', '新城区', '新华大街', 40.84149, 111.75199],
    ['辽宁省', '沈阳市', '024', '沈河区', '青年大街', 41.80563, 123.43147],
    ['吉林省', '长春市', '0431', '朝阳区', '人民大街', 43.81602, 125.32357],
    ['黑龙江省', '哈尔滨市', '0451', '南岗区', '东大直街', 45.80216, 126.5358],
    ['上海市', '上海市', '021', '黄浦区', '人民大道', 31.23037, 121.4737],
    ['江苏省', '南京市', '025', '玄武区', '中山路', 32.0584, 118.79647],
    ['浙江省', '杭州市', '0571', '上城区', '延安路', 30.24603, 120.21079],
    ['安徽省', '合肥市', '0551', '庐阳区', '长江中路', 31.82057, 117.22901],
    ['福建省', '福州市', '0591', '鼓楼区', '五四路', 26.07421, 119.29647],
    ['江西省', '南昌市', '0791', '东湖区', '八一大道', 28.68202, 115.85794],
    ['山东省', '济南市', '0531', '历下区', '泉城路', 36.65118, 117.12],
    ['河南省', '郑州市', '0371', '金水区', '人民路', 34.7466, 113.6254],
    ['湖北省', '武汉市', '027', '江汉区', '解放大道', 30.59276, 114.30525],
    ['湖南省', '长沙市', '0731', '芙蓉区', '五一大道', 28.22821, 112.93881],
    ['广东省', '广州市', '020', '越秀区', '中山五路', 23.12911, 113.26436],
    ['广西壮族自治区', '南宁市', '0771', '青秀区', '民族大道', 22.81673, 108.36637],
    ['海南省', '海口市', '0898', '龙华区', '滨海大道', 20.044, 110.19989],
    ['重庆市', '重庆市', '023', '渝中区', '中山三路', 29.56301, 106.55156],
    ['四川省', '成都市', '028', '青羊区', '人民中路', 30.57282, 104.06679],
    ['贵州省', '贵阳市', '0851', '云岩区', '中华北路', 26.64766, 106.63015],
    ['云南省', '昆明市', '0871', '五华区', '东风西路', 24.88018, 102.83322],
    ['西藏自治区', '拉萨市', '0891', '城关区', '北京中路', 29.64415, 91.1145],
    ['陕西省', '西安市', '029', '新城区', '东大街', 34.34127, 108.93984],
    ['甘肃省', '兰州市', '0931', '城关区', '庆阳路', 36.06108, 103.83417],
    ['青海省', '西宁市', '0971', '城中区', '西大街', 36.61729, 101.77782],
    ['宁夏回族自治区', '银川市', '0951', '兴庆区', '解放东街', 38.48719, 106.23091],
    ['新疆维吾尔自治区', '乌鲁木齐市', '0991', '天山区', '人民路', 43.79385, 87.61729],
    ['台湾省', '台北市', '02', '中正区', '重庆南路', 25.03751, 121.5637],
    ['香港特别行政区', '香港特别行政区', '00852', '中西区', '皇后大道中', 22.28256, 114.15811],
    ['澳门特别行政区', '澳门特别行政区', '00853', '大堂区', '新马路', 22.19363, 113.53982],
  ] as [string, string, string, string, string, number, number][]
).map(([province, city, cityCode, district, street, latitude, longitude]) =>
  place([province, city, cityCode], district, street, '', '', latitude, longitude),
)

/**
 * These are the same arrays, not copies. Sorting or changing them elsewhere would change which row
 * `find` meets first in `geocode`.
 */
export const named = NEARBY
export const cities = CITIES

const textOf = ({ province, city, district, street, streetNum }: Place) =>
  (province === city ? '' : province) + city + district + street + streetNum

/** The search text may be a part of the name, or a longer address that contains the name. */
const fits = (one: Place, text: string) =>
  [one.poiName, textOf(one)].some((words) => words.includes(text)) ||
  text.includes(one.poiName) ||
  (!!one.streetNum && text.includes(one.street + one.streetNum))

/**
 * The cut comes after the sorting, so it drops the farthest places. With the 22 rows of NEARBY, a
 * search without text leaves out the last two.
 */
const MOST_FOUND = 20

/** Without a text, it finds the places nearby. */
export function search(keyword: string, from: GeoPoint): FoundPlace[] {
  // The texts of the table contain no spaces, so '星湖街 218号' has to become '星湖街218号' to match. A
  // keyword of spaces alone counts as no text.
  const text = keyword.replace(/\s+/g, '')
  // `filter` makes a new array, so the sorting below leaves the order of NEARBY alone. The
  // distance is carried along so that it is measured once for each place, and is dropped at the
  // end.
  return NEARBY.filter((one) => !text || fits(one, text))
    .map((one) => ({ one, metres: distance(one, from) }))
    .sort((a, b) => a.metres - b.metres)
    .slice(0, MOST_FOUND)
    .map(({ one }) => ({
      name: one.poiName,
      address: textOf(one),
      location: { latitude: one.latitude, longitude: one.longitude },
    }))
}

/**
 * Goes from the most specific match to the least: a site's address, then street with number, then
 * the name of a place. Within each step the first row in table order wins, not the longest match.
 */
export function geocode(address: string): GeoPoint | null {
  const text = address.replace(/\s+/g, '')
  if (!text) return null
  // `gpsY` is the latitude and `gpsX` the longitude. A site without a position is skipped, so that
  // the tables below can still answer for its address.
  const site = sites.find((one) => one.gpsY !== null && text.includes(one.address))
  if (site) return { latitude: site.gpsY!, longitude: site.gpsX! }
  // The street counts only together with its number, because several places share a street:
  // '星湖街218号' and '星湖街300号' are different rows. If a text has the street number of one place and
  // the name of another, the number wins.
  const found =
    NEARBY.find((one) => !!one.streetNum && text.includes(one.street + one.streetNum)) ??
    NEARBY.find((one) => text.includes(one.poiName))
  // CITIES isn't searched, so a text such as '北京市东城区' gives null rather than a rough position.
  return found ? { latitude: found.latitude, longitude: found.longitude } : null
}

/** The distances up to which an address contains street and name, or only the district. */
const NEAR = 600
/**
 * Both limits are in metres and inclusive: 600 still gives the full address, 601 the street with
 * '附近', and 30,001 just the city.
 */
const AROUND = 30_000

/**
 * Finds an address for each point, however remote, since some row is always the nearest. `reduce`
 * has no start value and would throw on an empty list, so the tables must not both be empty.
 */
export function regeocode(point: GeoPoint): AddressParts {
  const nearest = (places: Place[]) =>
    places
      .map((one) => ({ one, metres: distance(one, point) }))
      .reduce((a, b) => (a.metres <= b.metres ? a : b))
  // At equal distance the earlier row is kept, so the detailed places take precedence over the
  // cities.
  const known = nearest([...NEARBY, ...CITIES])
  // Takes the row's own coordinates out of the answer. `parts` is a new object, so the caller
  // doesn't get hold of the table's row.
  const { latitude: _latitude, longitude: _longitude, ...parts } = known.one
  if (known.metres <= NEAR) return parts
  if (known.metres <= AROUND) return { ...parts, streetNum: '', poiName: `${parts.street}附近` }
  // Country, province, city and city code remain. The emptied fields keep the answer from naming a
  // street that may be hundreds of kilometres away.
  return { ...parts, district: '', street: '', streetNum: '', poiName: '' }
}
