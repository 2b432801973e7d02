import { sumOf, toAmount } from '@/models/amounts';
import { parseRaffleConfig, type RaffleConfig, raffleRemaining } from '@/models/catalog/raffleRules';
import { Refusal } from '../../http';
import type { OwnerPath, Records, Row } from '../../rest/records';
import { unitsKept } from './giftCards';

type Fields = Record<string, any>;

/** An entry of a raffle, with the number that is drawn. */
interface Ticket {
  itemId: number;
  /** The line of the order that sells it. */
  lineId: number;
  label: string;
}

const MINUTE_MS = 60_000;

/** By the word under which devices explain it. */
const REASONS = {
  window: 'The raffle is not on sale now',
  max: 'One customer may not have so many entries',
  quantity: 'Entries are sold whole',
  'sold-out': 'The raffle has fewer entries left',
};
const refused = (reason: keyof typeof REASONS) => new Refusal(409, 'raffle/rejected', REASONS[reason], { reason });

const isEntry = ({ type, itemId }: Fields) => type === 'raffle' && !!itemId;
const entriesOf = (lines: Fields[], itemId: number) =>
  sumOf(
    lines.filter(line => isEntry(line) && line.itemId === itemId),
    line => toAmount(line.quantity),
  );

/** What she has in her other orders. The customer who stands for all walk-ins is nobody in particular. */
function entriesElsewhere(records: Records, owner: OwnerPath, order: Row, itemId: number) {
  const customer = records.getOwn(owner, 'customers', order.requestCustomerId);
  if (!customer || customer.default === true) return 0;
  const others = records.list('orders', owner, { requestCustomerId: customer.id }).filter(({ id }) => id !== order.id);
  const tickets: Ticket[] = others.flatMap(other => other.raffleTickets ?? []);
  return tickets.filter(ticket => ticket.itemId === itemId).length;
}

/** Refuses entries that an order takes at the wrong time, more than there are, and more than one customer may have. */
export function requireRaffles(records: Records, owner: OwnerPath, before: Row, known: Fields[], order: Row) {
  const lines: Fields[] = (order.products ?? []).filter(isEntry);
  if (lines.some(({ quantity }) => !Number.isInteger(quantity) || quantity < 1)) throw refused('quantity');
  for (const itemId of new Set<number>(lines.map(line => line.itemId))) {
    const item = records.getOwn(owner, 'items', itemId);
    const wanted = entriesOf(lines, itemId);
    const more = wanted - entriesOf(known, itemId);
    const isOtherCustomer = before.requestCustomerId !== order.requestCustomerId;
    if (!item || (more <= 0 && !isOtherCustomer)) continue;
    const { saleStart, saleEnd, maxPerCustomer, ...config } = parseRaffleConfig(item.raffleConfig);
    const now = Date.now();
    const isClosed = (saleStart && now < +new Date(saleStart)) || (saleEnd && now >= +new Date(saleEnd) + MINUTE_MS);
    if (more > 0 && isClosed) throw refused('window');
    if (more > raffleRemaining(config, item.raffleEntriesGenerated)) throw refused('sold-out');
    const most = toAmount(maxPerCustomer);
    if (most && wanted + entriesElsewhere(records, owner, order, itemId) > most) throw refused('max');
  }
}

function labelOf({ prefix, suffix, separator = '', padLength }: Fields, number: number) {
  const digits = String(number).padStart(toAmount(padLength), '0');
  return [prefix, digits, suffix].filter(Boolean).join(separator ?? '');
}

/** Gives each entry of the order its number, and back to the raffle what the order has no longer. */
export function syncRaffleTickets(
  records: Records,
  owner: OwnerPath,
  order: Row,
  isKept: boolean,
): Ticket[] | undefined {
  const before: Ticket[] = order.raffleTickets ?? [];
  const lines: Row[] = (order.products ?? []).filter(isEntry);
  if (!before.length && !lines.length) return order.raffleTickets;
  const unitsOf = unitsKept(records, order);
  const itemIds = new Set([...before, ...lines].map(({ itemId }) => itemId as number));
  return [...itemIds].flatMap(itemId => {
    const item = records.getOwn(owner, 'items', itemId);
    const own = before.filter(ticket => ticket.itemId === itemId);
    if (!item) return own;
    const config = parseRaffleConfig(item.raffleConfig);
    const { sequence = {} } = config;
    const first = toAmount(sequence.next) || 1;
    let next = first;
    const tickets = lines
      .filter(line => line.itemId === itemId)
      .flatMap(line => {
        const held = own.filter(({ lineId }) => lineId === line.id);
        const length = isKept ? unitsOf(line) : 0;
        const give = () => ({ itemId, lineId: line.id, label: labelOf(sequence, next++) });
        return Array.from({ length }, (_, unit) => held[unit] ?? give());
      });
    if (tickets.length !== own.length || next > first)
      records.update(item, {
        raffleEntriesGenerated: toAmount(item.raffleEntriesGenerated) + tickets.length - own.length,
        raffleConfig: { ...config, sequence: { ...sequence, next } },
      });
    return tickets;
  });
}

/** Whoever edits a raffle while it is sold gives no number out twice. */
export function keepCounting(sold: Row | null, config: RaffleConfig | null): RaffleConfig | null {
  if (!config || !toAmount(sold?.raffleEntriesGenerated)) return config;
  const { next } = parseRaffleConfig(sold!.raffleConfig).sequence ?? {};
  return {
    ...config,
    sequence: { ...config.sequence, next: Math.max(toAmount(next), toAmount(config.sequence?.next)) },
  };
}
