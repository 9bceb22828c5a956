/** The texts of a profile, with the title and placeholder of the dialog that edits each. */
export const PROFILE_TEXTS = {
  nickName: { title: '修改昵称', placeholder: '请输入昵称' },
  personnelDescription: { title: '填写自我介绍', placeholder: '请输入自我介绍', max: 50 },
  name: { title: '修改姓名', placeholder: '请输入姓名' },
  company: { title: '修改公司信息', placeholder: '请输入公司名称', max: 100 },
}
export type ProfileText = keyof typeof PROFILE_TEXTS
