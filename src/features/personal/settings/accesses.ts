/** The permissions of which the server keeps records, with the server's codes. */
export const ACCESSES = [
  { code: '20', name: '位置信息' },
  { code: '10', name: '相机' },
  { code: '30', name: '相册' },
]
