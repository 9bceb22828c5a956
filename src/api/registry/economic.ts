import { ONSITE_URL } from '../env'

export const dataBoardDetail = ONSITE_URL + '/thirdpart/appFacilitatorDataBoard/dataBoardDetail'
export const exportExcel = ONSITE_URL + '/thirdpart/appFacilitatorDataBoard/exportExcel'
export const exportExcelLog = ONSITE_URL + '/thirdpart/appFacilitatorDataBoard/exportExcelLog'
