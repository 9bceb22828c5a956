// @vitest-environment happy-dom
import { expect, it } from 'vitest'
import { during, hideLoading, showWaiting } from '.'
import { staysHere } from '../pages/back'
import { question, questions } from './dialogs'
import { letGo } from './holds'

it('a logout frees the screen from whoever waits for an answer that never comes', async () => {
  void during('签到中', () => new Promise(() => {}))
  showWaiting()
  void question({ right: '确定' })
  expect(staysHere()).toBe(true)

  letGo()
  hideLoading()
  expect(staysHere()).toBe(false)
  expect(document.querySelector('.toast')).toBeNull()
  expect(questions.map(({ open }) => open)).toEqual([false])
})
