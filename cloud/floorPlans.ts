import { drawTables } from './families/tables/drawing';
import { TABLES } from './families/tables/tableRecords';
import { type Exchange, Refusal } from './http';
import { forbidden, hasRight, missing, type Tools } from './rest/call';
import type { Row } from './rest/records';
import type { CloudPart } from './server';

const PREFIX = '/floor-plans/';

/** What the page asks for on which floor plans are drawn: the plan that somebody has opened there, and its new drawing. */
export const floorPlansPart = ({ records, sessions }: Pick<Tools, 'records' | 'sessions'>): CloudPart => {
  /** Rights come from the key alone, whatever stands beside it in the address. */
  function planOf(key: unknown) {
    const { caller, planId } = sessions.findDrawing(key);
    const plan = records.get('floor-plans', planId);
    if (!plan) throw missing();
    if (!hasRight(records, caller, records.ownerOf(planId)!)) throw forbidden();
    return plan;
  }
  /** Tables of a new room are counted on from here, so that no two have the same number. */
  const lastNumberBeside = ({ id }: Row) =>
    records
      .list(TABLES, records.ownerOf(id))
      .filter(({ restaurantFloorplanId }) => restaurantFloorplanId !== id)
      .reduce((last, { label }) => Math.max(last, Number(label) || 0), 0);
  const shown = ({ name, layout }: Record<string, unknown>) => ({ name, layout });

  return {
    prefix: PREFIX,
    answer({ method, path, headers, json }: Exchange) {
      const body = json();
      const key = headers['x-drawing-key'];
      if (method === 'POST' && path === `${PREFIX}open`)
        return records.atomically(() => {
          const opened = sessions.openDrawing(body.externalToken, Number(body.restaurantFloorplanId));
          const plan = planOf(opened);
          return { body: { key: opened, lastNumber: lastNumberBeside(plan), ...shown(plan) } };
        });
      if (method === 'PUT' && path === `${PREFIX}drawing`) {
        if (!Array.isArray(body.objects)) throw new Refusal(400, 'request/invalid_field', 'This is no drawing');
        return records.atomically(() => {
          const plan = records.update(planOf(key), { layout: body, updatedAt: new Date().toISOString() });
          return { body: shown(drawTables(records, plan)) };
        });
      }
      throw new Refusal(404, 'request/unknown', 'There is nothing at this address');
    },
  };
};
