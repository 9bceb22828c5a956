import { lazyComponent } from '@/lib/lazyComponent'

export { mayForward, previewFile } from './files'
export { checkLimit } from './limits'
export { workStateOf } from './person'
export { firstFrame, smallOf } from './pictures'
export { useFold } from './cards/fold'

/** The content of any message without its bubble: `<MessageContent :msg />`, for records, favourites and lists. */
export const MessageContent = lazyComponent(() => import('./parts/MessageContent.vue'))
/** The picture of a chat account. A tap opens the personal card. */
export const AccountAvatar = lazyComponent(() => import('./parts/AccountAvatar.vue'))
