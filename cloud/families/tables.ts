/*
 * Ties the requests about floor plans, tables and their sessions to the functions that answer
 * them, and says for each whether staff or only managers may call it. Tables and sessions are
 * read-only as resources, so they change through the rules or, for tables, through the drawing of
 * their plan. Saving a plan is what brings its tables and their reservation spaces up to date.
 */
import { FloorPlan } from '@/models/tables/FloorPlan';
import { RestaurantTable, RestaurantTableStatus as Status } from '@/models/tables/RestaurantTable';
import { RestaurantTableSession } from '@/models/tables/RestaurantTableSession';
import { type Call, ownRecord } from '../rest/call';
import type { Family } from '../rest/family';
import { type Answer, byManager, byStaff } from '../rest/who';
import { drawTables, removeTable } from './tables/drawing';
import { offerTable } from './tables/reservable';
import { closeSession, moveOrder, moveSession, openSession, readSession, updateSession } from './tables/sessions';
import { changeTable, SESSIONS, TABLES, tableView } from './tables/tableRecords';

/**
 * The status is worked out from the table as it is at the time of the call. Marking a table
 * available while it has a session thus gives in-progress, so seated guests are not lost from
 * sight.
 */
const mark =
  (statusOf: (table: Record<string, any>) => Status): Answer =>
  call => {
    const table = ownRecord(call, TABLES, call.params.tableId);
    return tableView(call.records, changeTable(call.records, table, { status: statusOf(table) }));
  };

/** Where somebody can sit down now. */
const freeTables: Answer = ({ records, owner, query }) => ({
  restaurantTables: records
    .list(TABLES, owner, { status: Status.AVAILABLE })
    .filter(({ id, currentSessionId }) => !currentSessionId && id !== Number(query.get('excludeTableId'))),
});

/**
 * The plan goes last: removeTable throws a 409 at a table with guests, and then the plan itself is
 * not removed.
 */
const removePlan: Answer = call => {
  const { records, owner } = call;
  const plan = ownRecord(call, 'floor-plans', call.params.id);
  for (const table of records.list(TABLES, owner, { restaurantFloorplanId: plan.id })) removeTable(records, table);
  records.remove(plan.id);
  return { action: 'deleted' };
};

/** Where guests sit, and what they have there. */
export const tables: Family = {
  rules: {
    'DELETE FLOOR_PLANS_BUSINESS_DELETE': byManager(removePlan),
    'POST TABLE_SESSION_BUSINESS_OPEN': byStaff(openSession),
    'GET TABLE_SESSION_BUSINESS_GET': byStaff(readSession),
    'PUT TABLE_SESSION_BUSINESS_UPDATE': byStaff(updateSession),
    'PUT TABLE_SESSION_BUSINESS_CLOSE': byStaff(closeSession),
    'PUT TABLE_SESSION_BUSINESS_TRANSFER': byStaff(moveSession),
    'PUT TABLE_SESSION_ORDER_BUSINESS_TRANSFER': byStaff(moveOrder),
    'PUT TABLE_BUSINESS_DIRTY': byStaff(mark(() => Status.DIRTY)),
    'PUT TABLE_BUSINESS_AVAILABLE': byStaff(
      mark(({ currentSessionId }) => (currentSessionId ? Status.IN_PROGRESS : Status.AVAILABLE)),
    ),
    'GET TABLE_BUSINESS_AVAILABLE_LIST': byStaff(freeTables),
  },
  resources: {
    'floor-plans': byManager({
      model: FloorPlan,
      list: 'restaurantFloorplans',
      fields: 'name description layout',
      // Layouts are compared as text, so saving the same drawing again leaves the tables alone. A
      // new name needs its own pass over the tables, after the drawing, because drawTables offers
      // only those that are new or changed, while the name of a space such as 'Terrace New' begins
      // with that of the plan.
      changed: ({ records, owner }, plan, before) => {
        if (JSON.stringify(plan.layout) !== JSON.stringify(before?.layout ?? null)) drawTables(records, plan);
        if (before && plan.name !== before.name)
          for (const table of records.list(TABLES, owner, { restaurantFloorplanId: plan.id }))
            offerTable(records, table);
      },
    }),
    // Tills show them to whoever sells there, and each order at a table leads to them.
    [TABLES]: byStaff({
      model: RestaurantTable,
      list: 'restaurantTables',
      parent: 'restaurantFloorplanId as floorplanId',
      unnamed: true,
      readOnly: true,
      // Gives the same view that marking a table answers with.
      compose:
        ({ records }: Call) =>
        table =>
          tableView(records, table),
    }),
    [SESSIONS]: byStaff({ model: RestaurantTableSession, list: null, unnamed: true, readOnly: true }),
  },
};
