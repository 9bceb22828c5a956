import { confirmBox } from '@/platform/feedback'
import type { QueuedPhoto } from './photo'
import { removeFromQueue } from './queue'

/** Lets the user delete a photo or film that the server refuses. */
export async function remove(photo: QueuedPhoto): Promise<void> {
  const { confirm } = await confirmBox({
    title: '删除',
    content: `${photo.error || '上传失败'}。删除后，这${photo.film ? '个视频' : '张照片'}不再上传。`,
    confirmText: '删除',
    danger: true,
  })
  if (confirm) removeFromQueue(photo)
}
