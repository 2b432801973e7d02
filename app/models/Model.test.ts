/*
 * Checks the base record class with two small records, `Part` and `Whole`, then with the real
 * records of this directory. One sample answer, `json`, is read, written as text, read back and
 * copied, and the comparisons show lost keys, shared values or replaced methods. The second half
 * walks the directory, loads the modules it finds and sends a made-up answer through the same trip
 * for the exported record classes, so a new record is covered without a test of its own.
 */
import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { type Kind, Model, twinOf } from './Model';

class Part extends Model {
  static override dates = ['at'];
  at: Date | null = null;
  next: string | null = null;
}
class Whole extends Model {
  static override nested = { part: () => Part, parts: () => Part };
  static override dates = ['createdAt', 'closedAt'];
  /**
   * Starts at 0 and not at null, so that an absent key (stays 0) can be told from a null one
   * (becomes null).
   */
  count: number | null = 0;
  kind: string | null = null;
  createdAt: Date | null = null;
  closedAt: Date | null = null;
  /**
   * Left out of `dates`, so it stays the text that came. As a Date, `10:00:00Z` would be written
   * back as `10:00:00.000Z`.
   */
  updatedAt: string | null = null;
  part: Part | null = null;
  parts: Part[] | null = null;
  data: { list: number[] } | null = null;

  isOpen() {
    return true;
  }
}
class WholeSerialized extends twinOf(() => Whole) {}

const json = {
  kind: 'newer-than-we-know',
  createdAt: '2024-03-11T09:30:00.123Z',
  closedAt: '',
  updatedAt: '2024-03-11T10:00:00Z',
  part: null,
  parts: [{ at: '2024-01-01T00:00:00.000Z', next: 'a', extra: { deep: [1] } }],
  data: { list: [1, 2] },
  addedByServer: { a: [1, { b: null }] },
};

it('keeps defaults for missing keys and null for null ones', () => {
  expect(new Whole().deserialize({})).toMatchObject({ count: 0, parts: null });
  expect(new Whole().deserialize({ count: null }).count).toBeNull();
  expect(new Whole().deserialize(undefined).count).toBe(0);
});

it('travels as text without losing what it does not know', () => {
  const whole = new Whole().deserialize(json);
  const text = JSON.stringify(whole);
  // `count` was absent and keeps its initial 0; the empty `closedAt` went through the date reader
  // and became null. The rest must return as it came, `extra` inside the nested part included.
  expect(JSON.parse(text)).toEqual({ ...json, count: 0, closedAt: null });
  const back = new WholeSerialized(text).deserialize();
  // Comparing texts checks the order of keys too: `toJSON` writes undeclared keys first, then the
  // fields as declared.
  expect(JSON.stringify(back)).toBe(text);
  expect(back.createdAt).toEqual(new Date(json.createdAt));
  expect(back.updatedAt).toBe(json.updatedAt);
  expect(back.parts?.[0]).toBeInstanceOf(Part);
  expect(back.undeclared('addedByServer')).toEqual(json.addedByServer);
  expect(() => new WholeSerialized('{').deserialize()).toThrow(SyntaxError);
});

it('changes a copy without touching the original, whose unknown keys it keeps', () => {
  const whole = new Whole().deserialize(json);
  const copy = whole.copyWith({ kind: 'other' });
  expect([copy.kind, whole.kind, copy.isOpen()]).toEqual(['other', json.kind, true]);
  expect(copy.parts).toBe(whole.parts);
  // Writes among the copy's undeclared keys. `copyWith` gave it an object of its own for them;
  // with a shared one `whole` would read 'later' as well.
  copy.deserialize({ addedByServer: 'later' });
  expect([copy.undeclared('addedByServer'), whole.undeclared('addedByServer')]).toEqual(['later', json.addedByServer]);
});

it('keeps giving an unknown key when a later version declares it', () => {
  class Later extends Whole {
    addedByServer: unknown = null;
  }
  // `Later` has the key as a field and `Whole` keeps it apart, yet callers of `undeclared` must
  // get the same value from both.
  const read = (kind: typeof Whole) => new kind().deserialize(json).undeclared('addedByServer');
  expect(read(Later)).toEqual(read(Whole));
});

it('copies deeply', () => {
  const whole = new Whole().deserialize(json);
  const copy = new Whole().deserialize(whole);
  copy.createdAt?.setFullYear(1999);
  copy.data?.list.push(3);
  Object.assign(copy.parts?.[0] ?? {}, { next: 'b' });
  (copy.undeclared('addedByServer') as { a: number[] }).a.push(2);
  expect(JSON.parse(JSON.stringify(whole))).toEqual({ ...json, count: 0, closedAt: null });
});

it('lets no JSON replace a method or the prototype', () => {
  // `JSON.parse` makes `__proto__` an ordinary own key, which an object literal would not, so the
  // text form is needed here.
  const hostile = JSON.parse('{"isOpen":false,"deserialize":1,"constructor":{},"__proto__":{"isOpen":2},"toJSON":3}');
  const whole = new Whole().deserialize(hostile);
  expect(whole.isOpen()).toBe(true);
  expect(Object.getPrototypeOf(whole)).toBe(Whole.prototype);
  expect(JSON.parse(JSON.stringify(whole))).toMatchObject({ isOpen: false, constructor: {}, toJSON: 3 });
});

const files = (readdirSync(__dirname, { recursive: true }) as string[]).filter(
  name => name.endsWith('.ts') && !name.includes('.test.'),
);

/** Records refer to each other in circles: whichever file is loaded first must find the classes that it extends. */
it('can load every record first', () => {
  const failed = files.filter(name => {
    try {
      // A fresh module registry makes each file the first one loaded; with the shared one, earlier
      // loads would hide a circle that breaks an `extends`.
      jest.isolateModules(() => require(join(__dirname, name)));
      return false;
    } catch {
      return true;
    }
  });
  expect(failed).toEqual([]);
});

type RecordKind = Kind & Pick<typeof Model, 'nested' | 'dates' | 'wholeDays'>;
/**
 * Keeps the exports that extend `Model`. Enumeration tables have no `prototype`, and the
 * serialized twins do not extend it, so both drop out.
 */
const records = files.flatMap(name =>
  Object.entries<RecordKind>(require(join(__dirname, name))).filter(([, kind]) => kind.prototype instanceof Model),
);

/** An answer with everything that the record builds itself, two levels deep. */
const answerFor = ({ nested, dates, wholeDays }: RecordKind, depth = 2): object => ({
  ...Object.fromEntries(dates.map(name => [name, json.createdAt])),
  ...Object.fromEntries(wholeDays.map(name => [name, '2026-03-01'])),
  ...(depth &&
    Object.fromEntries(
      Object.entries(nested).map(([name, kind]) => [name, [answerFor(kind() as RecordKind, depth - 1)]]),
    )),
  addedByServer: json.addedByServer,
});

it.each(records)('%s travels as text and as a copy', (_, kind) => {
  const record = new kind().deserialize(answerFor(kind));
  const { nested, dates, wholeDays } = kind;
  // A name in `nested`, `dates` or `wholeDays` without an initialised field of that name fails
  // here, since its value would land among the undeclared keys.
  expect(Object.keys(record)).toEqual(expect.arrayContaining([...Object.keys(nested), ...dates, ...wholeDays]));
  const text = JSON.stringify(record);
  for (const copy of [new kind().deserialize(JSON.parse(text)), new kind().deserialize(record)]) {
    expect(copy).toStrictEqual(record);
    expect(JSON.stringify(copy)).toBe(text);
  }
});
