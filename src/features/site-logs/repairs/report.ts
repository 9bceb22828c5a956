import type { NewRepair } from '@/api/records/repair'
import { createRepair, searchNum } from '@/api/repairs'
import type { ReportKind } from '@/features/order'

/** A request for repair. Devices that were added without a network are looked up before it is sent. */
export default {
  async send({ form, request }, options) {
    for (const device of form.list) {
      if (device.matnr) continue
      const { ok, data, message } = await searchNum({ serialNum: device.serialNo }, { quiet: true })
      if (!ok) return { ok, data, message: `${device.serialNo}：${message}` }
      if (data.CPTYP === 'QJ') return { ok: false, data, message: `${device.serialNo}：暂不支持晨岚产品` }
      Object.assign(device, { productModel: data.maktx, matnr: data.matnr })
    }
    return createRepair({ ...request, productMaintenanceDetails: form.list }, options)
  },
} satisfies ReportKind<{ list: NewRepair['productMaintenanceDetails'] }, NewRepair>
