/** One line of a written menu. */
export interface MenuItem {
  name: string;
  price: number;
  /** A line that says how long it takes is a service. */
  minutes: number | null;
}

export interface MenuSection {
  /** None for what stands before the first title. */
  name: string | null;
  items: MenuItem[];
}

const CURRENCY = '(?:€|\\$|£|RD\\$|C\\$|eur|euros?|usd|dop|cad|gbp)';
const PRICE = new RegExp(
  `^(.*?)[\\s.:;,|…·_–—-]*(?:^|\\s|[.:;|…·_–—-]|(?=${CURRENCY}))${CURRENCY}?\\s*(\\d[\\d.,]*)\\s*${CURRENCY}?$`,
  'i',
);
const MINUTES = /[\s,(·–-]*\b(\d{1,3})\s*(?:min\.?|mins|minutes|minutos|minuts|分钟)\b\)?/i;
const LONGEST = 300;
const BULLET = /^[\s•*–—·-]+/;

/** "1.234,50" and "1,234.50" are the same amount: the last mark before one or two digits parts the cents. */
function readPrice(text: string): number {
  const [, whole, cents = ''] = /^(.*?)(?:[.,](\d{1,2}))?$/.exec(text.replace(/[.,]$/, '')) ?? [];
  return Number(`${whole.replace(/\D/g, '')}.${cents || 0}`);
}

/** Reads a menu as people write it: a line with a price at its end is an item, one without begins a category. */
export function readMenu(text: string): MenuSection[] {
  const sections: MenuSection[] = [{ name: null, items: [] }];
  for (const line of text.split(/\r?\n/).map(one => one.slice(0, LONGEST).replace(BULLET, '').trim())) {
    if (!line) continue;
    const [, written = '', price] = PRICE.exec(line) ?? [];
    const minutes = MINUTES.exec(written);
    const name = written.replace(MINUTES, '').trim();
    if (price && name)
      sections.at(-1)!.items.push({ name, price: readPrice(price), minutes: minutes && Number(minutes[1]) });
    else if (!price) sections.push({ name: line.replace(/:$/, ''), items: [] });
  }
  return sections.filter(({ items }) => items.length);
}
