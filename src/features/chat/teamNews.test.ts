/*
 * Checks which changes of a team become a line in the chat, whom the line names, and which change
 * wins when several arrive at once.
 */
import { expect, test } from 'vitest'
import type { Team } from '@/api/records/im'
import { teamNews } from './teamNews'

test.each([
  [{ name: '安装组', inviteMode: '1' }, 'sender 更新群名称为“安装组”、更新了群权限“邀请他人权限”为“所有人”'],
  [{ name: '安装组', joinMode: 1 }, ' 该群已开启“进群验证”，新人进群需管理员确认'],
  [{ joinMode: 0 }, ' 该群已关闭“进群验证”'],
  [{ name: '安装组', avatar: 'a.png' }, undefined],
  [{ intro: 'no content' }, undefined],
  [{ announcement: '', serverExtension: '{}' }, 'sender 更新了群公告、更新了群信息'],
])('the change %j of a team reads %s', (updatedTeamInfo, line) => {
  // A line that names nobody starts with the joining space, as in the joinMode rows. A hidden
  // change stays undefined instead of becoming a string.
  const news = teamNews({ type: 3, updatedTeamInfo: updatedTeamInfo as Partial<Team> })
  expect(news && `${news.about ?? ''} ${news.text}`).toBe(line)
})

test('shows who has joined the team, but not who has left', () => {
  expect(teamNews({ type: 0, targetIds: ['im1'] })).toEqual({ about: ['im1'], text: '加入群组' })
  expect(teamNews({ type: 2, targetIds: ['im1'] })).toBeUndefined()
  expect(teamNews()).toBeUndefined()
})
