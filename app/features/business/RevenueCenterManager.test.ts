/*
 * Runs one manager through a failure, a shared request, a forced reload and two upserts. The steps
 * build on each other, because each relies on the cache that the last one left.
 */
import { EntityOptionsApi } from '@/api/entityOptions';
import { RevenueCenter } from '@/models/business/RevenueCenter';
import { RevenueCenterManager } from './RevenueCenterManager';

const center = (id: number, name: string) => new RevenueCenter().deserialize({ id, businessId: 7, name });

it('asks once for all, again for a centre that it lacks, and forgets no failure', async () => {
  // Handed out in this order, one for each request; a fourth request would find none and throw.
  const answers: (() => Promise<RevenueCenter[]>)[] = [
    () => Promise.reject(new Error('no network')),
    async () => [center(1, 'Bar')],
    async () => [center(1, 'Bar'), center(2, ' Terrace ')],
  ];
  const ask = jest
    .spyOn(EntityOptionsApi.prototype, 'retrieveRevenueCenters')
    .mockImplementation(() => answers.shift()!());
  // Its own instance, so no cache from the shared one leaks in.
  const manager = new RevenueCenterManager();
  await expect(manager.load(7)).rejects.toThrow('no network');
  expect(manager.getCached(7)).toBeNull();

  const [one, other] = await Promise.all([manager.load(7), manager.load(7)]);
  expect(one).toBe(other);
  expect(await manager.resolveName(7, 1, null)).toBe('Bar');
  // The failed request and the shared one; the name of centre 1 came from the cache.
  expect(ask).toHaveBeenCalledTimes(2);

  // The empty name is the first string found, so "Old name" is passed over and the id decides.
  // Centre 2 is not cached, which forces the third request.
  expect(await manager.resolveName(7, 2, { revenueCenter: { name: '' }, revenueCenterName: 'Old name' })).toBe(
    'Terrace',
  );
  expect(ask).toHaveBeenCalledTimes(3);

  manager.upsert(center(1, 'Long bar'));
  // Business 8 was never loaded. Storing this one centre would make it pass for the whole list, so
  // it is dropped.
  manager.upsert(new RevenueCenter().deserialize({ id: 9, businessId: 8, name: 'Elsewhere' }));
  expect(manager.getCached(7)?.map(({ name }) => name)).toEqual(['Long bar', ' Terrace ']);
  expect(manager.getCached(8)).toBeNull();
});
