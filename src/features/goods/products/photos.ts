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

/** Stores the photo of a product. It is uploaded and assigned to the serial number as soon as there is a network. */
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
