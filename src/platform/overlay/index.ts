import { atDesk } from '../desk'
import { phoneSwitch } from '../settings'
import { storage } from '../storage'

declare module '../storage' {
  interface StoredValues {
    /** The phone that a desk plays lets the app draw over others. */
    drawsOver: boolean
  }
}

/** Whether the app may draw over other apps. Browsers have no such permission, so the user isn't asked. */
export const canDrawOver = (): boolean => !atDesk || storage.get('drawsOver') === true

phoneSwitch('overlay', {
  title: '悬浮窗',
  note: '收到消息后一键打开聊天',
  system: 'android',
  get: canDrawOver,
  set: (on) => storage.set('drawsOver', on),
})
