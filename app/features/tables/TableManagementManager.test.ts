/*
 * Checks what the manager can still tell of a party when the network is gone. The API's
 * getTableSession is replaced by a spy whose answers each test decides, while a new
 * TableManagementManager stands for a restart of the device. The first test passes knowledge from
 * one manager to the next by way of the kept answers, then signs out. The second feeds news
 * through the query listener and records which parties are asked for.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { forgetKeptAnswers } from '@/api/core/keptAnswers';
import { TablesApi } from '@/api/tables';
import { ServerError } from '@/foundation/logs/ServerError';
import { provideSession, session } from '@/foundation/session';
import { RestaurantTableSession } from '@/models/tables/RestaurantTableSession';
import { backend } from '@/platform/backend';
import { sessionSteps } from '@/shell/session/steps';
import { TableManagementManager } from './TableManagementManager';

jest.mock('@/foundation/logs/errors', () => ({ error: jest.fn() }));

const owner = { userId: null, businessId: 7 };
/**
 * The spy sits on the one instance that the managers fetch too, so it has to be the same
 * getInstance(TablesApi).
 */
const read = jest.spyOn(ConnectionManager.getInstance(TablesApi), 'getTableSession');
const hasNetwork = (isThere: boolean) =>
  read.mockImplementation(async (_user, _business, id) => {
    if (!isThere) throw new Error('AxiosError: Network Error');
    return new RestaurantTableSession().deserialize({ id, restaurantTableId: id });
  });
/**
 * The manager writes 200 ms after the first change, so 400 ms leaves time for the timer and the
 * write behind it.
 */
const untilKept = () => new Promise(resolve => setTimeout(resolve, 400));

test('a device that starts without a network knows all guests of before, and none of somebody who has signed out', async () => {
  provideSession({ ...session(), getOwner: () => owner });
  jest.spyOn(backend.documents, 'listenToQuery').mockReturnValue(() => {});
  const start = () => {
    const manager = new TableManagementManager();
    manager.follow();
    return manager;
  };
  const known = async (manager: TableManagementManager) => {
    hasNetwork(false);
    const found = await Promise.allSettled([1, 2, 3].map(id => manager.readParty(owner, id)));
    return found.map(({ status }) => status === 'fulfilled');
  };

  hasNetwork(true);
  await start().readParty(owner, 1);
  await untilKept();
  hasNetwork(true);
  const later = start();
  await later.readParty(owner, 2);
  await untilKept();
  expect(await known(start())).toEqual([true, true, false]);

  await sessionSteps.logout.runAll('test');
  await forgetKeptAnswers();
  hasNetwork(true);
  await later.readParty(owner, 3);
  await untilKept();
  expect(await known(start())).toEqual([false, false, true]);
});

test('a party that a device may not see does not keep it from reading the others, for a time without a network', async () => {
  provideSession({ ...session(), getOwner: () => owner });
  const listen = jest.spyOn(backend.documents, 'listenToQuery').mockReturnValue(() => {});
  const manager = new TableManagementManager();
  manager.follow();
  const tell = listen.mock.lastCall![1];
  const asked: number[] = [];
  read.mockImplementation(async (_user, _business, id) => {
    asked.push(Number(id));
    if (id === 1) throw Object.assign(new ServerError('no', 'no', 'No'), { status: 403 });
    // Party 2 fails on its first read only: by the second, asked is longer than 2.
    if (id === 2 && asked.length === 2) throw new Error('AxiosError: Network Error');
    return new RestaurantTableSession().deserialize({ id, restaurantTableId: id });
  });
  const news = [1, 2, 3].map(id => ({
    id: String(id),
    data: { restaurantTableId: id, currentSessionId: id, updatedAt: 1 },
  }));
  tell(news as never);
  await untilKept();
  // The network has come back, and with it what the device has heard of already.
  tell(news as never);
  await untilKept();
  // The refusal of 1 counts as an answer, so it is dropped. The failure of 2 ends the round and
  // puts it back behind 3, hence 3 and then 2 in the next one.
  expect(asked).toEqual([1, 2, 3, 2]);
});
