/** Why nothing goes on in a project for now, if so: its server refuses whatever is done there. */
export const lockOf = (record: { payLockFlag?: string } | undefined): string =>
  String(record?.payLockFlag) === '1' ? '项目暂时不具备执行条件，请等待通知' : ''
