import { Value } from '@firestore-emulator/proto/dist/google/firestore/v1/document';
import {
  CommitResponse,
  ListenResponse,
  TargetChangeTargetChangeType,
} from '@firestore-emulator/proto/dist/google/firestore/v1/firestore';
import { Write } from '@firestore-emulator/proto/dist/google/firestore/v1/write';
import { FirestoreServer, FirestoreStateDocument } from '@firestore-emulator/server';

// The emulator of a package, taught the rest of what the application asks of Firestore: writes that count together or not
// at all, conditions on what was read, paths into maps, pages, and several listeners over one connection. It knows no
// rules and no indexes.

const NOT_FOUND = 5;
const ALREADY_EXISTS = 6;
const FAILED_PRECONDITION = 9;

const stepsOf = (path: string) => path.replaceAll('`', '').split('.');
const timestampOf = (time: number) => ({ seconds: Math.floor(time / 1000), nanos: (time % 1000) * 1e6 });
const timeOf = ({ seconds, nanos }: { seconds: number; nanos: number }) => seconds * 1000 + nanos / 1e6;

FirestoreStateDocument.prototype.getField = function (this: any, path: string) {
  return stepsOf(path).reduce((value, step) => value?.value?.[step], { value: this.fields } as any);
};

type Values = Map<string, any>;

/** Puts a value at its place among the fields of a document, or takes away what is there. */
function place(fields: Values, [step, ...rest]: string[], value: unknown) {
  if (!rest.length) return void (value ? fields.set(step, value) : fields.delete(step));
  if (!fields.get(step)?.has_map_value) fields.set(step, Value.fromObject({ map_value: { fields: {} } }));
  place(fields.get(step).map_value.fields, rest, value);
}

const valueIn = (fields: Values, [step, ...rest]: string[]): unknown =>
  rest.length ? valueIn(fields.get(step)?.map_value?.fields ?? new Map(), rest) : fields.get(step);

/** What a write makes of a document. */
function written(write: any, before: Values, time: number): Values {
  const { fields } = write.update;
  const after = write.has_update_mask ? before : fields;
  if (write.has_update_mask)
    for (const path of write.update_mask.field_paths) place(after, stepsOf(path), valueIn(fields, stepsOf(path)));
  for (const { field_path } of write.update_transforms)
    place(after, stepsOf(field_path), Value.fromObject({ timestamp_value: timestampOf(time) }));
  return after;
}

type Store = FirestoreServer['state'];

/** Why a write may not count, in the numbers of the protocol. */
function refusalOf(store: Store, { update, delete: deleted, current_document: wanted }: any) {
  const { hasExist, updatedAt } = store.getDocument(update?.name || deleted).metadata;
  if (wanted?.has_exists && wanted.exists !== hasExist) return hasExist ? ALREADY_EXISTS : NOT_FOUND;
  return wanted?.has_update_time && timeOf(wanted.update_time) !== updatedAt?.getTime() ? FAILED_PRECONDITION : 0;
}

type Answer = (failure: { code: number; message: string } | null, response?: unknown) => void;

function commitTo(store: Store) {
  let last = 0;
  return ({ request }: any, answer: Answer) => {
    // What was read, and is not written, comes without a name.
    const writes: any[] = request.writes.filter((write: any) => write.has_update || write.has_delete);
    const code = writes.map(write => refusalOf(store, write)).find(Boolean);
    if (code) return answer({ code, message: 'A document is not as it was' });
    last = Math.max(last + 1, Date.now());
    for (const write of writes) {
      const next = Write.fromObject(
        write.has_delete ? { delete: write.delete } : { update: { name: write.update.name } },
      );
      if (write.has_update) {
        const document: any = store.getDocument(write.update.name);
        const fields = written(write, document.toV1Document().fields, last);
        for (const [field, value] of fields) next.update.fields.set(field, value);
        document.fields = {};
      }
      store.writeV1Document(new Date(last), next);
    }
    const time = timestampOf(last);
    const results = request.writes.map(() => ({ update_time: time }));
    answer(null, CommitResponse.fromObject({ commit_time: time, write_results: results }));
  };
}

/** Without an order of their own, documents stand by their names. What lacks the field of an order is left out. */
function findIn(store: Store): Store['v1Query'] {
  const find = store.v1Query.bind(store);
  return (parent, query: any) => {
    const fields: string[] = query.order_by.map(({ field }: any) => field.field_path);
    const own = fields.filter(field => field !== '__name__');
    const all = find(parent, Object.create(query, { has_limit: { value: false } }));
    const found = all.filter(document => own.every(field => document.getField(field)));
    if (!own.length) found.sort((a, b) => (a.name < b.name ? -1 : 1));
    const after = query.start_at?.values[0]?.reference_value;
    const behind = after ? found.filter(document => document.getPath() > after) : found;
    return query.has_limit ? behind.slice(0, query.limit.value) : behind;
  };
}

const listenTo = (store: Store) => (call: any) => {
  const ends = new Map<number, (() => void)[]>();
  const end = (target: number) => {
    for (const stop of ends.get(target) ?? []) stop();
    ends.delete(target);
  };
  call.on('data', (request: any) => {
    if (request.has_remove_target) {
      const target = request.remove_target;
      end(target);
      const change = { target_change_type: TargetChangeTargetChangeType.REMOVE, target_ids: [target] };
      return call.write(ListenResponse.fromObject({ target_change: change }));
    }
    const stops: (() => void)[] = [];
    ends.set(request.add_target.target_id, stops);
    store.v1Listen(
      request,
      value => call.write(value),
      stop => stops.push(stop),
    );
  });
  call.on('end', () => call.end());
  call.on('close', () => [...ends.keys()].forEach(end));
};

export async function openDocumentStore() {
  const emulator = new FirestoreServer();
  const { state } = emulator;
  const { server } = emulator as any;
  const teach = (name: string, answer: unknown) => {
    server.handlers.get(`/google.firestore.v1.Firestore/${name}`).func = answer;
  };
  teach('Commit', commitTo(state));
  teach('Listen', listenTo(state));
  state.v1Query = findIn(state);

  // At a free port, which only this machine reaches.
  let port = 0;
  const bind = server.bindAsync.bind(server);
  server.bindAsync = (_: string, credentials: unknown, done: (failure: Error | null) => void) =>
    bind('127.0.0.1:0', credentials, (failure: Error | null, given: number) => {
      port = given;
      done(failure);
    });
  await emulator.start(0);
  return { port, close: () => emulator.stop() };
}
