/** Why no work is possible in a project at the moment, since the server refuses it; otherwise an empty text. */
export const lockOf = (record: { payLockFlag?: string } | undefined): string =>
  String(record?.payLockFlag) === '1' ? '项目暂时不具备执行条件，请等待通知' : ''
