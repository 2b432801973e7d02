/*
 * Runs the rail's component, its manager and the batch together, with the disk and the server
 * replaced by maps in memory and the time moved by hand. The manager is one instance for all
 * tests, so a test that shows a rail has to leave it at its end: that empties the manager and
 * sends what is still in the batch. This is why views and clicks are read only after leaving.
 */
import { act, fireEvent, render } from '@testing-library/react';
import { ConnectionManager } from '@/api/ConnectionManager';
import type { MediaAdEvent } from '@/api/media';
import { EventManager, EventType } from '@/foundation/EventManager';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import { MediaAd, MediaAdTargetType } from '@/models/media/MediaAd';
import { AdBatch } from './AdBatch';
import MediaAdRailComponent from './MediaAdRailComponent';
import type { RailScope } from './MediaAdRailManager';

jest.mock('@/foundation/logs/errors', () => ({ error: jest.fn() }));

/**
 * Plays the disk. A second AdBatch finds here what the first one wrote, as after a restart.
 */
const kept = new Map<number, string>();
let ads: MediaAd[];
/**
 * One entry for each load, so its length tells how often the server was asked.
 */
let fetched: (string | null | undefined)[];
/** What the server has heard, by the keys of the requests. */
let heard: Map<string, MediaAdEvent[]>;
/**
 * Runs after the server has noted the events. If it throws, the request has arrived and only its
 * answer is lost.
 */
let answer: () => Promise<void>;

/**
 * Two ads may share a picture: ad(1, 7) and ad(2, 7) differ in id, but the rail compares mediaId
 * and does not fade between them.
 */
const ad = (id: number, mediaId = id, mimeType = 'image/png') =>
  new MediaAd().deserialize({
    id,
    mediaId,
    media: { id: mediaId, resource: { url: `https://files/${mediaId}`, mimeType } },
  });

beforeEach(() => {
  // Date.now moves with these timers too, and on it rest the age of a load, the pause between
  // touches and the time of the next sending.
  jest.useFakeTimers();
  kept.clear();
  fetched = [];
  heard = new Map();
  answer = async () => {};
  const database = {
    getPreference: async (id: number) => kept.get(id) ?? null,
    setPreference: async (id: number, text: string) => void kept.set(id, text),
  };
  jest.spyOn(DatabaseManager, 'getInstance').mockReturnValue(database as never);
  const client = {
    retrieveMediaAdsRail: async (_: unknown, __: unknown, ___: unknown, deviceId?: string | null) => {
      fetched.push(deviceId);
      return ads;
    },
    withKey: (key: string) => ({
      incrementMediaAdBatch: async (_: unknown, __: unknown, events: MediaAdEvent[]) => {
        // Kept by key, so a request that comes twice replaces its first entry and is not counted
        // double.
        heard.set(key, events);
        await answer();
      },
    }),
  };
  jest.spyOn(ConnectionManager, 'getInstance').mockReturnValue(client as never);
});
afterEach(() => {
  jest.useRealTimers();
  jest.restoreAllMocks();
});

/**
 * Promises settle along the way, so pass(0) is enough to let pending work finish without moving
 * the clock.
 */
const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));
const views = (kind = 'view') =>
  [...heard.values()].flatMap(events => events.filter(({ type }) => type === kind).map(({ mediaAdId }) => mediaAdId));

const focus = { isFocused: true, tell: new Map<string, () => void>() };
const navigation = {
  isFocused: () => focus.isFocused,
  addListener: (event: string, run: () => void) => {
    // Keeps the last listener for each event, and a test calls it to play a screen that comes or
    // goes.
    focus.tell.set(event, run);
    return () => {};
  },
};

async function show(deviceId?: number) {
  const element = (id?: number) => (
    <MediaAdRailComponent
      userId={null}
      businessId={1}
      targetType={MediaAdTargetType.LANDSCAPE}
      deviceId={id}
      navigation={navigation}
    />
  );
  const view = render(element(deviceId));
  // Longer than the fade of 1000 ms, after which only the newest ad is left.
  await pass(1100);
  return {
    // The rail's own testID has the same beginning but no digits at its end, and so drops out. In
    // the middle of a fade this would read "1,2".
    ids: () =>
      [...view.container.querySelectorAll('[data-testid^="media-ad-"]')]
        .flatMap(one => /\d+$/.exec(one.getAttribute('data-testid')!) ?? [])
        .join(),
    touch: () => fireEvent.pointerDown(view.getByTestId('media-ad-rail')),
    become: async (id: number) => {
      view.rerender(element(id));
      await pass(0);
    },
    leave: async () => {
      view.unmount();
      await pass(0);
    },
  };
}

test('each ad has its turn, also after one that shows the same, and each is counted as often as it was seen', async () => {
  ads = [ad(1, 7), ad(2, 7), ad(3)];
  const rail = await show();
  // Ads change at 10, 20 and 30 s. The looks fall at about 1.1, 12.1, 23.1 and 34.1 s, each after
  // the fade is over, and so find 1, 2, 3 and 1 again.
  const seen = [rail.ids()];
  for (let time = 0; time < 3; time++) {
    await pass(11_000);
    seen.push(rail.ids());
  }
  expect(seen).toEqual(['1', '2', '3', '1']);
  await rail.leave();
  expect(views()).toEqual([1, 2, 3, 1]);
});

test('a touch counts for the ad that is seen, and once, however often it is told', async () => {
  ads = [ad(1), ad(2)];
  const rail = await show();
  rail.touch();
  await pass(11_000);
  rail.touch();
  // No time has passed since the touch before, less than the second that has to lie between two,
  // so it is dropped.
  rail.touch();
  await rail.leave();
  expect(views('click')).toEqual([1, 2]);
});

test('nothing moves or counts while another screen lies above', async () => {
  ads = [ad(1), ad(2)];
  const rail = await show();
  act(() => focus.tell.get('blur')!());
  await pass(600_000);
  expect(rail.ids()).toBe('1');
  act(() => focus.tell.get('focus')!());
  // On return ad 1 gets its full ten seconds again, however long it was covered. Ten for the turn
  // and one for the fade make eleven.
  await pass(11_000);
  expect(rail.ids()).toBe('2');
  await rail.leave();
  expect(views()).toEqual([1, 2]);
});

test('a single ad stays until there is another one, and one that was changed comes at once', async () => {
  ads = [ad(1)];
  const rail = await show();
  // The lone ad comes up for its turn about every ten seconds, but a load is stale only after ten
  // minutes, so there is no second fetch yet.
  await pass(60_000);
  expect(fetched).toHaveLength(1);
  ads = [ad(2), ad(1)];
  await pass(600_000);
  // Which of the two is on at this moment does not matter here, only that the place is not empty.
  expect(rail.ids()).not.toBe('');
  expect(fetched.length).toBeGreaterThan(1);
  ads = [ad(5)];
  // Does not wait for the turn to end: the rail loads at once and starts with the first ad of the
  // new list.
  EventManager.getInstance().dispatchEvent(EventType.MEDIA_AD_RAIL_CHANGED);
  await pass(1100);
  expect(rail.ids()).toBe('5');
  await rail.leave();
});

test('a screen that learns late which device it is asks again, and the next screen survives the end of the last', async () => {
  ads = [ad(1)];
  const first = await show();
  await first.become(12);
  expect(fetched).toEqual([null, '12']);
  const second = await show(13);
  // The second rail has put its own scope into the manager. The first one's release finds a scope
  // that is not its own and leaves the ads alone.
  await first.leave();
  ads = [ad(4)];
  EventManager.getInstance().dispatchEvent(EventType.MEDIA_AD_RAIL_CHANGED);
  await pass(1100);
  expect(second.ids()).toBe('4');
  await second.leave();
});

test('what is seen while others are being sent goes next, and a lost answer brings the same request again', async () => {
  const scope: RailScope = { userId: null, businessId: 1, targetType: 'landscape', deviceId: null };
  const see = (batch: AdBatch, mediaAdId: number) => batch.addToBatch({ mediaAdId, type: 'view' });
  const batch = new AdBatch();
  await see(batch, 1);
  await see(batch, 2);
  // Adds a third view while the first two are under way, then loses the answer. It replaces itself
  // first, so later requests go through.
  answer = async () => {
    answer = async () => {};
    await see(batch, 3);
    throw new Error('no answer');
  };
  // Afterwards 1 and 2 are still on the disk with their key, and 3 lies behind them without one.
  await batch.forceSendBatch(scope);
  expect(views()).toEqual([1, 2]);
  // After a restart.
  await new AdBatch().checkAndSendBatch(scope);
  // The first two go out again under their old key and take the same place in the map; then 3
  // follows under a new key. A fresh key for the retry would show [1, 2] twice.
  expect([...heard.values()].map(events => events.map(({ mediaAdId }) => mediaAdId))).toEqual([[1, 2], [3]]);
  expect(await batch.getBatchItems()).toEqual([]);
});
