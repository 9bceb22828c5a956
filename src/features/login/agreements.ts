const titles: Record<string, string> = {
  1: '澜图维途服务协议',
  2: '澜图维途隐私政策',
  3: '第三方共享个人信息清单',
  4: '个人信息收集清单',
  5: '澜图维途隐私政策概要',
  7: '澜图维途登录政策',
  8: '澜图维途保险隐私政策',
  9: '澜图维途设备返修隐私政策',
  10: '澜图维途知行阁隐私政策',
  14: '澜图维途设备返修隐私政策',
  32: '投保须知',
}

/** The title of a text by its content type; "" for types that are only shown in dialogs. */
export const agreementTitle = (type: string): string => titles[type] ?? ''
