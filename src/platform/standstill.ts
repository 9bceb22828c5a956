import { ELSEWHERE } from './phone'

/** Why the app can't start in this browser or window, and what the user can do about it. */
const REASONS = {
  unsafe: {
    title: '维途不能在这个地址工作',
    text: '相机、定位和照片的保存只在 https:// 开头的安全地址下可用。',
    way: '改用安全地址打开',
    go: () => location.replace(location.href.replace(/^http:/, 'https:')),
  },
  elsewhere: {
    title: '维途已在另一个窗口打开',
    text: '同一部手机上只能在一个窗口中使用，已填写的内容不会丢失。',
    way: '在这里使用',
    go: () => location.replace('/'),
  },
}

export function standStill(why: keyof typeof REASONS): void {
  const { title, text, way, go } = REASONS[why]
  const page = document.createElement('main')
  page.style.cssText = 'display: grid; gap: 16px; padding: 30vh 32px 0; text-align: center'
  const add = (tag: string, words: string) =>
    Object.assign(page.appendChild(document.createElement(tag)), { textContent: words })
  add('h1', title).style.cssText = 'font-size: 20px'
  add('p', text).style.cssText = 'color: var(--ink-2); line-height: 1.6'
  const button = add('button', way)
  button.style.cssText =
    'height: 48px; margin-top: 8px; border-radius: 8px; color: #fff; background: var(--primary-deep); text-align: center'
  button.onclick = go
  document.getElementById('app')!.replaceChildren(page)
}

/** Answers why the app can't start in this window; undefined where it can. */
export const hindrance = (): keyof typeof REASONS | undefined =>
  !isSecureContext ? 'unsafe' : new URLSearchParams(location.search).has(ELSEWHERE) ? 'elsewhere' : undefined
