import { randomUUID } from 'node:crypto';
import { toAmount } from '@/models/amounts';
import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import { Refusal } from '../../http';
import { type Call, hasRight } from '../../rest/call';
import { readAs } from '../../rest/fields';
import type { OwnerPath, Records } from '../../rest/records';
import { insertProduct } from '../orders/customItems';

type Fields = Record<string, any>;

const refuse = (reason: string, message: string) => new Refusal(400, `document/${reason}`, message);

/**
 * The lines as they were sent. Each keeps its number for as long as the document has it. A screen that has not heard of the
 * product that was made of a line means the same one.
 */
export function readLines(sent: Fields[] | null | undefined, known: Fields[] = []): Fields[] {
  let last = Math.max(0, ...known.map(({ id }) => id));
  return (sent ?? []).map(line => {
    if (!line.title?.trim()) throw refuse('title', 'A line needs a title');
    if (!(toAmount(line.quantity ?? 1) > 0)) throw refuse('quantity', 'How much is it?');
    const lineKey = line.lineKey ?? randomUUID();
    const before = known.find(one => one.lineKey === lineKey);
    return {
      ...line,
      id: before?.id ?? ++last,
      lineKey,
      itemId: line.itemId ?? (line.addToInventory === true ? before?.itemId : null) ?? null,
      title: line.title.trim(),
      quantity: line.orderId ? 1 : toAmount(line.quantity ?? 1),
      amount: toAmount(line.amount),
    };
  });
}

const SENT_DISCOUNT = {
  discountId: 'number',
  name: 'text',
  rate: 'number',
  value: 'number',
  general: 'switch',
  itemId: 'number',
  itemCategoryId: 'number',
  lineKey: 'text',
} as const;

/** The discounts of a document and of its lines, with the terms that were agreed. */
export function readDiscounts(records: Records, owner: OwnerPath, sent: Fields[] | null | undefined): Fields[] {
  return (sent ?? []).map(entry => {
    const { discountId, itemId, itemCategoryId, ...terms } = readAs(SENT_DISCOUNT, entry);
    const listed = discountId ? records.getOwn(owner, 'discounts', discountId) : null;
    const isLimited = !terms.lineKey && !!(itemId || itemCategoryId);
    const limits = listed?.details?.length ? listed.details : [{ itemId, itemCategoryId, applyAll: true }];
    return { ...terms, id: listed?.id ?? null, type: 'manual', general: !isLimited, details: isLimited ? limits : [] };
  });
}

/** Makes products of the lines that ask for it. Whoever may not change the catalog leaves it as it is. */
export function keepProducts({ records, caller, owner }: Call, lines: Fields[], currency: string): Fields[] {
  const mayAdd = hasRight(records, caller, owner, BusinessRolePermissionsEnum.ALLOW_CATALOG_MANAGEMENT);
  return lines.map(({ addToInventory, trackInventory, ...line }) => {
    const category = records.getOwn(owner, 'item-categories', line.itemCategoryId);
    if (!addToInventory || !mayAdd || !category || line.itemId || line.orderId) return line;
    const { id: itemId } = insertProduct(records, owner, {
      ...{ name: line.title, type: line.type === 'service' ? 'service' : 'product' },
      price: line.amount,
      currency,
      itemCategoryId: category.id,
      allowedStock: trackInventory === true,
      itemTaxIds: (line.taxDetails ?? []).flatMap(({ id }: Fields) => (id ? [id] : [])),
    });
    return { ...line, itemId };
  });
}
