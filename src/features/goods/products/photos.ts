import { KIND } from '@/api/records/sop'
import { bindPhotos } from '@/api/goods'
import { keepPhoto, photoKind } from '@/features/photos'

photoKind('product', ({ typeId: productSerialNum, orderCode, more, file, resultId: requestId }) =>
  bindPhotos(
    {
      productSerialNum,
      orderCode,
      attachCode: file.attachCode,
      workOrderCode: String(more?.workOrderCode ?? ''),
    },
    { requestId, quiet: true },
  ),
)

/** Keeps the photo of a product, which is sent and bound to its serial number whatever the network does. */
export const keepProductPhoto = (
  blob: Blob,
  { serial, orderCode, workOrderCode }: { serial: string; orderCode: string; workOrderCode: string },
): Promise<string> =>
  keepPhoto({
    blob,
    kind: 'product',
    orderCode,
    more: { workOrderCode },
    taskId: 'product',
    typeId: serial,
    typeName: `产品照片 ${serial}`,
    pageType: KIND.scan,
  })
