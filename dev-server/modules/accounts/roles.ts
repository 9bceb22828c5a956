import type { Role } from '../../who'

const role = (roleDistribute: string, roleId: string, roleName: string): Role => ({
  roleId,
  roleCode: roleId,
  roleName,
  roleDistribute,
})

/** The roles that the maker gives out. Their names decide what the role switch does. */
export const ROLES = {
  admin: role('0', 'FUXL-716442', '服务委托方管理员'),
  /** The same person's hat for regional work quantities. */
  regionalFeedback: role('0', 'PSOT-000760', '区域工作量审核员'),
  engineer: role('1', 'PSOT-000090', '服务工程师'),
  regional: role('2', 'PSOT-000750', '区域管理员'),
  resident: role('3', 'PSOT-000300', '驻场工程师'),
  pending: role('4', 'PSOT-000400', '服务工程师(待审核)'),
  artisan: role('5', 'PSOT-000860', '途匠'),
  noOrders: role('6', 'PSOT-000600', '个人中心'),
  centre: role('7', 'PSOT-000700', '澜图业务中心运营'),
  centreProvider: role('8', 'PSOT-000800', '澜图业务中心服务商'),
  temporary: role('9', 'PSOT-000900', '临时工程师'),
  centreClient: role('10', 'PSOT-001000', '澜图业务中心客户'),
  /** Works on the desktop only. */
  finance: role('11', 'PSOT-001100', '服务商财务'),
} satisfies Record<string, Role>
