// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import { withLoading, hideLoading, showOnlyText, showWaiting } from '.'
import { staysHere } from '../pages/back'
import { question, questions } from './dialogs'
import { letGo } from './holds'

it('a logout frees the screen from whoever waits for an answer that never comes', async () => {
  void withLoading('签到中', () => new Promise(() => {}))
  showWaiting()
  void question({ right: '确定' })
  expect(staysHere()).toBe(true)

  letGo()
  hideLoading()
  expect(staysHere()).toBe(false)
  expect(document.querySelector('.toast')).toBeNull()
  // `letGo` only marks the question as closed; its entry stays in the list until `gone` is called
  // after the closing animation.
  expect(questions.map(({ open }) => open)).toEqual([false])
})

it('all messages of one moment are read', () => {
  // The fake clock must run before the first message, or its timers would be real ones.
  vi.useFakeTimers()
  const said = () => document.querySelector('.toast')?.textContent
  showOnlyText('手机存储无法打开')
  showOnlyText('没有网络')
  showOnlyText('反馈失败')
  expect(said()).toBe('手机存储无法打开')
  // A message makes way for the next within 1300 ms; the last, with none behind it, is gone 2000
  // ms later.
  vi.advanceTimersByTime(1300)
  expect(said()).toBe('没有网络')
  vi.advanceTimersByTime(1300)
  expect(said()).toBe('反馈失败')
  vi.advanceTimersByTime(2000)
  expect(said()).toBeUndefined()
  vi.useRealTimers()
})
