import { type TableKindName, tableKinds, tableOf } from '@/models/tables/furniture';
import { createOrder } from '../../families/orders/save';
import { openSession } from '../../families/tables/sessions';
import { newTable, TABLES } from '../../families/tables/tableRecords';
import type { Tools } from '../../rest/call';
import { inNameOf } from '../../rest/inNameOf';
import type { OwnerPath, Records } from '../../rest/records';
import type { Shop } from '../Shop';
import { adder } from './adder';

/** The rooms with their tables, drawn as if somebody had done it in the editor. */
export function createRooms(records: Records, owner: OwnerPath, { rooms = [] }: Shop) {
  const { add } = adder(records, owner);
  for (const { name, around, tables } of rooms) {
    const planId = add('floor-plans', { name, description: null, layout: null });
    const drawn = tables.map(({ kind, label, left, top }: { kind: TableKindName } & (typeof tables)[number]) => {
      const id = add(TABLES, newTable(planId, { label, seats: tableKinds[kind].seats }));
      return tableOf(kind, label, left, top, id);
    });
    records.update(records.get('floor-plans', planId)!, { layout: { objects: [...around, ...drawn] } });
  }
}

/** Guests are there already, so that each room looks as it does in the evening. */
export function createParties(tools: Tools, owner: OwnerPath, { parties = [], toClear = [], currency }: Shop) {
  const { records } = tools;
  const { find } = adder(records, owner);
  const call = inNameOf(tools, owner);
  const businessId = Number(owner.split('/')[1]);
  for (const label of toClear) records.update(find(TABLES, label, 'label'), { status: 'dirty' });
  for (const { table, guests: customersCount, name: customerLabel = null, orders } of parties) {
    const restaurantTableId = find(TABLES, table, 'label').id;
    const { id } = openSession({ ...call, body: { restaurantTableId, customersCount, customerLabel } });
    for (const names of orders)
      createOrder(call, {
        ...{ businessId, currency, behavior: 'sale', type: 'dine-in', sourceEntity: 'cashier' },
        ...{ orderStatus: 'in-progress', restaurantTableSessionId: id },
        products: names.map(one => {
          const { id: itemId, name, type, price, resourceUrl } = find('items', one);
          return { itemId, name, type, price, resourceUrl, quantity: 1 };
        }),
      });
  }
}
