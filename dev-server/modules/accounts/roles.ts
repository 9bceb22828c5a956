import { UserRole } from '../../../src/lib/roles'
import type { Role } from '../../who'

const role = (roleDistribute: string, roleId: string, roleName: string): Role => ({
  roleId,
  roleCode: roleId,
  roleName,
  roleDistribute,
})

/** The roles that the maker assigns. The role switch in the app depends on their names. */
export const ROLES = {
  admin: role(UserRole.SERVICE_PROVIDER_ADMIN, 'FUXL-716442', '服务委托方管理员'),
  /** A second role of administrators, for the quantities of a region. */
  regionalFeedback: role(UserRole.SERVICE_PROVIDER_ADMIN, 'PSOT-000760', '区域工作量审核员'),
  engineer: role(UserRole.SERVICE_ENGINEER, 'PSOT-000090', '服务工程师'),
  regional: role(UserRole.SERVICE_PROVIDER_REGION_ADMIN, 'PSOT-000750', '区域管理员'),
  resident: role(UserRole.ONSITE_ENGINEER, 'PSOT-000300', '驻场工程师'),
  pending: role(UserRole.PENDING_SERVICE_ENGINEER, 'PSOT-000400', '服务工程师(待审核)'),
  artisan: role(UserRole.WT_ARTISAN, 'PSOT-000860', '途匠'),
  noOrders: role(UserRole.NON_ORDER_ENGINEER, 'PSOT-000600', '个人中心'),
  centre: role(UserRole.QVX_BUSINESS_CENTER, 'PSOT-000700', '澜图业务中心运营'),
  centreProvider: role(UserRole.QVX_BUSINESS_CENTER_PROVIDER, 'PSOT-000800', '澜图业务中心服务商'),
  temporary: role(UserRole.TEMPORARY_ENGINEER, 'PSOT-000900', '临时工程师'),
  centreClient: role(UserRole.QVX_BUSINESS_CENTER_CLIENT, 'PSOT-001000', '澜图业务中心客户'),
  /** Can only be used on a computer. */
  finance: role('11', 'PSOT-001100', '服务商财务'),
} satisfies Record<string, Role>
