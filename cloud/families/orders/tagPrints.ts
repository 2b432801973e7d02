import type { Call } from '../../rest/call';
import type { Rules } from '../../rest/family';
import type { Row } from '../../rest/records';
import { byStaff } from '../../rest/who';
import { openOrder } from './access';
import { isBegun, tagIdsOf, wantedLines, workOf } from './lines';
import { servicesOf } from './refresh';

type Line = ReturnType<typeof workOf>;

/** What each tag has printed of an order. */
const COLLECTION = 'tag-prints';

/** A line that was changed is another one. */
const identify = ({ quantity, ...line }: Line) => JSON.stringify(line);

/** What is to be made besides what was told; less than nothing of what nobody wants any more. */
function changesOf(lines: readonly Line[], told: readonly Line[]): Line[] {
  const changes = new Map(lines.map(line => [identify(line), line]));
  for (const line of told) {
    const wanted = changes.get(identify(line))?.quantity ?? 0;
    changes.set(identify(line), { ...line, quantity: wanted - line.quantity });
  }
  return [...changes.values()].filter(({ quantity }) => quantity !== 0);
}

/** Those whose time has come, or the ones that a print proxy asks for. */
function tagsOf({ records, query }: Call, order: Row): Row[] {
  const set = query.get('proxyTagSet');
  const isPaid = order.paymentStatus === 'completed';
  return records.list('tags', records.ownerOf(order.id)!).filter(({ triggerAfterPayment, onlineProxyId }) => {
    const isAfterPayment = triggerAfterPayment === true;
    if (!set) return isPaid || !isAfterPayment;
    return !!onlineProxyId && (set === 'both' || (set === 'after-payment') === isAfterPayment);
  });
}

/** With `commit` each tag says once what is new; asked in any other way it says everything, and nothing is noted. */
function readPrints(call: Call) {
  const { records, query, params } = call;
  const { order, owner } = openOrder(call, params.orderId);
  const lines = isBegun(order)
    ? wantedLines(records, order, servicesOf(records, order.id))
        .filter(({ left }) => left > 0)
        .map(({ line, ids, left }) => ({
          tagIds: tagIdsOf(records, line),
          work: { ...workOf(line, ids), quantity: left },
        }))
    : [];
  const known = records.list(COLLECTION, owner, { orderId: order.id });
  const isCommit = query.get('printMode') === 'commit';
  const items = tagsOf(call, order).map(tag => {
    const own = lines.filter(({ tagIds }) => tagIds.includes(tag.id)).map(({ work }) => work);
    if (!isCommit) return { tag, lines: own };
    const before = known.find(({ tagId }) => tagId === tag.id);
    const changes = changesOf(own, before?.lines ?? []);
    if (!changes.length) return { tag, lines: [] };
    if (before) records.update(before, { lines: own });
    else records.insert(COLLECTION, owner, { orderId: order.id, tagId: tag.id, lines: own });
    return { tag, lines: tag.printOnlyChanges || !own.length ? changes : own };
  });
  return { items: items.filter(item => item.lines.length) };
}

export const tagPrintRules: Rules = { 'GET ORDER_BUSINESS_TAG_PRINT_DETAILS': byStaff(readPrints) };
