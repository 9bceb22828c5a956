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

/** What an entry of an order's task list is about (its `taskType`), which decides the page that it opens. */
export const detailedType = {
  /** Products and the scanning of their serial numbers */
  ORDER_SCAN: '0',
  /** Work quantities */
  ORDER_WORK_LIST: '1',
  /** The service quotation, in the version that the entry names */
  ORDER_SERVICE_PRICE: '2',
  /** Steps before work */
  ORDER_SOP_BEFORE: '3',
  /** Template steps, or the list of points */
  ORDER_SOP_TEMPLATE: '4',
  /** Acceptance data */
  ORDER_ACCEPT_LIST: '5',
  /** Rectification data */
  ORDER_RECTIFY: '6',
  /** The device-debugging tool */
  ORDER_DEBUG: '7',
  /** Process steps */
  ORDER_SOP_PROCESS: '8',
  /** Material use */
  ORDER_SOP_DRAW: '9',
} as const
