/** What several pages of the chat tell the user. */
const texts = {
  deleteText: '删除',
  delete: '删除此消息',
  deleteMsgSuccessText: '删除成功',
  deleteMsgFailText: '删除失败',
  sendFailWithInBlackText: '对方已将你拉黑，消息发送失败',
  sendImageFailedText: '发送图片失败',
  sendAudioFailedText: '发送音频失败',
  teamTitleConfirmText: '群名称不能为空',
  updateTeamSuccessText: '修改成功',
  noPermission: '您暂无权限操作',
  updateTeamFailedText: '修改失败',
}

export const t = (key: keyof typeof texts): string => texts[key]
