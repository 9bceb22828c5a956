import { ask } from '@/platform/pages'
import type { CameraStep } from './steps'

export { fetchPoints } from './pointItems'
export type { CameraStep, Jump, Place, StepParams } from './steps'
export { useSteps } from './useSteps'

/**
 * Opens the watermark camera for one photo. Answers its local path, or nothing when the user leaves without one.
 * For an order, the photo carries the order's watermark, with what `step` says of project and task.
 */
export function takeWatermarkPhoto(
  given: { orderCode?: string; workOrderCode?: string; step?: CameraStep } = {},
): Promise<string | undefined> {
  const { step, ...order } = given
  return ask(
    'pages/page/watermarkPhoto/sop2.0/waterCamera/waterCamera',
    { ...order, index: 0, openType: 1, openPicReturn: true },
    {
      animationType: 'fade-in',
      success: ({ channel }) => step && channel.emit('sendSopDataFromWorkDesk', { sopData: [step] }),
    },
  )
}
