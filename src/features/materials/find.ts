/** Whether a product's name or model contains the keyword, ignoring case. An empty keyword matches all. */
export function isFound(
  { productName = '', productModel = '' }: { productName?: string; productModel?: string },
  word: string,
): boolean {
  const wanted = word.trim().toLowerCase()
  return [productName, productModel].some((text) => text.toLowerCase().includes(wanted))
}
