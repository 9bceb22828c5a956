/** The tools of an order, by the name under which the server lists them. */
export const taskType = {
  TechnologyConsult: '技术咨询',
  DeviceRepair: '设备返修',
  QuestionFeedback: '问题反馈',
  ContactNumber: '联系电话',
  DataDownload: '资料下载',
  ProjectChange: '项目变更',
  ProductRegistration: '产品登记',
  WorkLog: '工作日志',
  HengceDownload: '衡测通下载',
  SignStatistics: '签到统计',
  LogNotes: '日志记录',
  AppQuestionFeedback: 'APP问题反馈',
  Insurance: '保险报案',
} as const
