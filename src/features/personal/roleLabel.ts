const labels: Record<string, string> = {
  0: '服务委托方管理员',
  1: '服务工程师',
  2: '区域管理员',
  3: '驻场工程师',
  4: '服务工程师(待审核)',
  5: '途匠',
  6: '个人中心',
  7: '澜图业务中心运营',
  8: '澜图业务中心服务商',
  10: '澜图业务中心客户',
}

/** The name of a role in the personal centre; by default the server's own. */
export function roleLabel(kind: string, isThird: string, roleName: string): string {
  if (kind === '6' && isThird === '1') return '博主'
  return labels[kind] ?? roleName
}
