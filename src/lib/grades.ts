/** The maker's grades by number: 1 to 4 for providers, 5 to 9 for engineers. */
export const GRADES: Record<number, { name: string; colour: string }> = {
  1: { name: '注册服务商', colour: '#8ECFE5' },
  2: { name: '铜牌服务商', colour: '#BA9881' },
  3: { name: '银牌服务商', colour: '#9399AF' },
  4: { name: '金牌服务商', colour: '#E9C787' },
  5: { name: '一星工程师', colour: '#8ECFE5' },
  6: { name: '二星工程师', colour: '#97C089' },
  7: { name: '三星工程师', colour: '#BA9881' },
  8: { name: '四星工程师', colour: '#9399AF' },
  9: { name: '五星工程师', colour: '#E9C787' },
}
