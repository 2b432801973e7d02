import { floorPlansPart } from './floorPlans';
import type { Exchange } from './http';
import { openTools } from './startCloud';
import { openStore } from './store';

test('the page draws one plan for somebody who may, and its token serves once', async () => {
  const store = openStore(':memory:');
  const tools = openTools(store);
  const { records, sessions } = tools;
  const part = floorPlansPart(tools);
  const ask = (method: string, path: string, body: object, key = '') =>
    part.answer({
      method,
      path: `/floor-plans/${path}`,
      headers: { 'x-drawing-key': key },
      json: () => body,
    } as never as Exchange);
  const place = records.insert('businesses', 'system', { name: 'Saltmarsh' });
  const people = ['manager', 'professional'].map(role => {
    const user = records.insert('users', 'system', { firstName: role });
    records.insert('business-users', `businesses/${place.id}`, {
      userId: user.id,
      businessId: place.id,
      role,
      status: 'active',
    });
    return user;
  });
  const [plan, other] = ['Terrace', 'Bar'].map(name =>
    records.insert('floor-plans', `businesses/${place.id}`, { name }),
  );
  const open = (user: (typeof people)[0], origin: string, restaurantFloorplanId = plan.id) => {
    const { token: externalToken } = sessions.introduce(user, null, origin);
    const body = { externalToken, restaurantFloorplanId };
    return { body, answer: () => ask('POST', 'open', body) as { body: { key: string } } };
  };
  expect(open(people[1], 'floor-plan').answer).toThrow('may not');
  expect(open(people[0], 'sign-in').answer).toThrow('Sign in again');

  const opened = open(people[0], 'floor-plan');
  const { key } = opened.answer().body;
  expect(opened.answer).toThrow('Sign in again');
  ask('PUT', 'drawing', { objects: [{ type: 'Group', metadata: { label: '7', seats: 2 } }] }, key);
  expect(records.list('tables').map(({ label, restaurantFloorplanId: id }) => [label, id])).toEqual([['7', plan.id]]);
  expect(records.get('floor-plans', other.id)?.layout).toBeUndefined();
  store.close();
});
