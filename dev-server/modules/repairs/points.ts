/*
 * Lists the service points offered for repairs, from which the sample requests also pick by
 * position, so a change of order or length moves those requests to other points.
 */
import type { ServicePoint } from '../../../src/api/records/repair'

/**
 * All six arguments are strings, so the type checker can't notice two that are swapped.
 */
const point = (
  provn: string,
  name3: string,
  address: string,
  contact: string,
  phone: string,
  bukrs: string,
): ServicePoint => ({ provn, name3, address, contact, phone, bukrs })

/** The maker's service points for repairs. */
export const POINTS: ServicePoint[] = [
  point('江苏省', '苏州维修服务站', '苏州市吴中区金枫南路88号3幢一层', '顾维安', '13700910001', '1010'),
  point('江苏省', '南京维修服务站', '南京市江宁区将军大道529号B座102室', '秦淮月', '13700910002', '1010'),
  point(
    '浙江省',
    '杭州总部维修中心（含摄像机、录像机及门禁设备返修受理窗口）',
    '杭州市滨江区物联网街451号维修中心东门',
    '阮青',
    '13700910003',
    '1000',
  ),
  point('浙江省', '宁波维修服务站', '宁波市鄞州区学士路298号', '竺可', '13700910004', '1000'),
  point('上海市', '上海维修服务站', '上海市闵行区申虹路1188号', '申屠明', '13700910005', '1020'),
  point(
    '新疆维吾尔自治区',
    '乌鲁木齐维修服务站',
    '乌鲁木齐市新市区北京南路416号',
    '阿迪力',
    '13700910006',
    '1060',
  ),
  point('', '流动维修车（预约）', '请致电确认停靠地点', '值班员', '13700910007', '1000'),
]
