import { drawTables } from './families/tables/drawing';
import { type Exchange, Refusal } from './http';
import { forbidden, hasRight, missing, type Tools } from './rest/call';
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
  const shown = ({ name, layout }: Record<string, unknown>) => ({ name, layout });

  return {
    prefix: PREFIX,
    answer({ method, path, headers, json }: Exchange) {
      const body = json();
      const key = headers['x-drawing-key'];
      if (method === 'POST' && path === `${PREFIX}open`)
        return records.atomically(() => {
          const opened = sessions.openDrawing(body.externalToken, Number(body.restaurantFloorplanId));
          return { body: { key: opened, ...shown(planOf(opened)) } };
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
