/** "1.234,50" and "1,234.50" are the same amount: the last mark before one or two digits parts the cents. */
export function readPrice(text: string): number {
  const [, whole, cents = ''] = /^(.*?)(?:[.,](\d{1,2}))?$/.exec(text.replace(/[.,]$/, '')) ?? [];
  return Number(`${whole.replace(/\D/g, '')}.${cents || 0}`);
}
