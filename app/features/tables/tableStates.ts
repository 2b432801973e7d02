/*
 * Turns the status of a restaurant table into a colour, a word and a full description. tableStates
 * is the one place where statuses are paired with texts and palette colours, and the helpers for
 * colour and word both look a table up there. A status without an entry is no error: it gets the
 * primaryContent colour and an empty word.
 */
import type { Palette } from '@/foundation/palette';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { table as tableTexts } from '@/foundation/texts/table';
import { type RestaurantTable, RestaurantTableStatus as Status } from '@/models/tables/RestaurantTable';

const texts = textsOf(tableTexts);

interface State {
  status: Status;
  text: 'table_free' | 'table_seated' | 'table_reserved' | 'table_dirty';
  color: 'positive' | 'primaryAccent' | 'aux03' | 'aux07';
}

/** How tables can be, as floor plans explain it: by a word and a colour. */
export const tableStates: readonly State[] = [
  { status: Status.AVAILABLE, text: 'table_free', color: 'positive' },
  { status: Status.IN_PROGRESS, text: 'table_seated', color: 'primaryAccent' },
  { status: Status.RESERVED, text: 'table_reserved', color: 'aux03' },
  { status: Status.DIRTY, text: 'table_dirty', color: 'aux07' },
];

/**
 * Undefined for a status that is not in the list, which both callers have to cover.
 */
const stateOf = ({ status }: RestaurantTable) => tableStates.find(state => state.status === status);

export const getTableStatusFill = (table: RestaurantTable, colors: Palette): string =>
  colors[stateOf(table)?.color ?? 'primaryContent'];

export const describeState = (table: RestaurantTable) => {
  const state = stateOf(table);
  return state ? texts[state.text] : '';
};

/** By which people call it. */
export const getTableLabel = ({ label, id }: RestaurantTable) => label || String(id ?? '');
export const nameTable = (table: RestaurantTable) => fillText(texts.table_name, { label: getTableLabel(table) });

/** Everything at once, for those who cannot see the plan. */
export function describeTable(table: RestaurantTable): string {
  // A count of 0, a missing count and an empty state are all filtered out, so no stray commas
  // remain. With 2 guests and 0 orders, the text has the name, the state and the guests.
  const { ordersCount, customersCount } = table.currentSession ?? {};
  return [
    nameTable(table),
    describeState(table),
    customersCount && fillText(texts.table_guests_count, { count: customersCount }),
    ordersCount && fillText(texts.table_orders_count, { count: ordersCount }),
  ]
    .filter(Boolean)
    .join(', ');
}
