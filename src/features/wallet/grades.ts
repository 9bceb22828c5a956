type Ratings = Record<string, unknown>
const of = (names: [key: string, name: string][]) => (ratings?: object) =>
  names.map(([key, name]): [string, number] => [name, Number((ratings as Ratings | undefined)?.[key]) || 0])

/** The customers' ratings of a provider, in the order of the chart. */
export const providerRatings = of([
  ['attitude', '服务态度'],
  ['coordinate', '配合度'],
  ['timely', '及时性'],
  ['profession', '专业性'],
  ['standard', '规范性'],
  ['safety', '安全意识'],
])

/** The customers' ratings of an engineer. */
export const engineerRatings = of([
  ['attitude', '服务态度'],
  ['communication', '沟通能力'],
  ['timely', '及时性'],
  ['profession', '专业性'],
  ['standard', '规范性'],
  ['safety', '安全意识'],
])
