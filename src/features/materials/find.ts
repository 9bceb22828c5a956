/** Whether a product's name or model holds a word, in capitals or not. An empty word finds all. */
export function isFound(
  { productName = '', productModel = '' }: { productName?: string; productModel?: string },
  word: string,
): boolean {
  const wanted = word.trim().toLowerCase()
  return [productName, productModel].some((text) => text.toLowerCase().includes(wanted))
}
