/*
 * Drives Pages with a host whose answers the tests settle by hand, so that replies can come late,
 * out of order or not at all. Fake timers stand in for the pause between pages. Each question is
 * recorded in the order it was asked, and a test settles it by its index.
 */
import { Pages } from './Pages';

interface Entry {
  id: number;
  text?: string;
}
/**
 * Both ends are included: entries(3, 4) gives the ids 3 and 4.
 */
const entries = (from: number, to: number): Entry[] =>
  Array.from({ length: to - from + 1 }, (_, at) => ({ id: from + at }));

let asked: { from: number; limit: number; resolve: (page: Entry[]) => void; reject: (failure: Error) => void }[];
const failed = jest.fn();
const open = (size?: number) =>
  new Pages<Entry>(
    {
      ask: (from, limit) => new Promise((resolve, reject) => asked.push({ from, limit, resolve, reject })),
      changed: () => {},
      failed,
    },
    size,
  );
/**
 * The async form also lets pending promises run, so even 0 ms is enough for load to continue after
 * its await.
 */
const settle = (ms = 0) => jest.advanceTimersByTimeAsync(ms);
const ids = ({ items }: Pages<Entry>) => items?.map(({ id }) => id);

beforeEach(() => {
  jest.useFakeTimers();
  asked = [];
  failed.mockClear();
});
afterEach(() => jest.useRealTimers());

it('asks for the next page once, a second after a full one, and for none after the last', async () => {
  const pages = open(3);
  pages.load();
  asked[0].resolve(entries(1, 3));
  await settle();
  pages.next(); // the end is in sight already
  pages.next();
  // One millisecond short of the pause: the two calls to next are remembered as one wish, which is
  // met when the timer fires.
  await settle(999);
  expect(asked).toHaveLength(1);
  await settle(1);
  expect(asked[1]).toMatchObject({ from: 3, limit: 3 });
  // One was added on top meanwhile, and has pushed the third into this page.
  asked[1].resolve(entries(3, 4));
  await settle(1000);
  pages.next();
  // The second page held 2 of 3, so it was the last, and the next call asks nothing. Its repeated
  // id 3 was dropped.
  expect([ids(pages), asked.length]).toEqual([[1, 2, 3, 4], 2]);
});

it('shows the newest answer, and keeps what it has when the next page fails', async () => {
  const pages = open(2);
  pages.load();
  pages.load('search');
  asked[1].resolve(entries(7, 8));
  await settle();
  // The first question's answer comes after the search's and is ignored, since a newer load has
  // taken its turn.
  asked[0].resolve(entries(1, 2));
  await settle(1000);
  pages.next();
  asked[2].reject(new Error('offline'));
  await settle();
  expect([ids(pages), pages.missing, failed.mock.calls.length]).toEqual([[7, 8], 'next', 1]);
  pages.load('next');
  // An empty page adds nothing, but clears the mark of the failure.
  asked[3].resolve([]);
  await settle();
  expect([ids(pages), pages.missing]).toEqual([[7, 8], null]);
});

it('keeps a change that was made while an older answer was on its way', async () => {
  const pages = open();
  pages.load();
  pages.put({ id: 3, text: 'new' });
  asked[0].resolve(entries(1, 2));
  await settle();
  pages.load('refresh');
  pages.put({ id: 1, text: 'changed' });
  pages.drop({ id: 2 });
  asked[1].resolve(entries(1, 3));
  await settle();
  // The refresh starts with no remembered edits, so 3 comes as the server has it, while the later
  // edits of 1 and 2 are replayed over the answer.
  expect(pages.items).toEqual([{ id: 1, text: 'changed' }, { id: 3 }]);
});

it('keeps a change that was made while the next page was on its way', async () => {
  const pages = open(2);
  pages.load();
  asked[0].resolve(entries(1, 2));
  await settle(1000);
  pages.next();
  pages.put({ id: 1, text: 'changed' });
  asked[1].resolve(entries(3, 3));
  await settle();
  // The edit applies at once to the rows shown and again when the page of one record is joined on.
  expect(pages.items).toEqual([{ id: 1, text: 'changed' }, { id: 2 }, { id: 3 }]);
});
