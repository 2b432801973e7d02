import { type OwnerPath, ownerFields, type Records, type Row } from '../../rest/records';

/** Adds records of one account and answers their ids; `find` reads the id of what was added before, by its name. */
export function adder(records: Records, owner: OwnerPath) {
  const account = { ...ownerFields(owner), createdAt: new Date().toISOString() };
  const add = (collection: string, data: object): number =>
    records.insert(collection, owner, { ...data, ...account }).id;
  const find = (collection: string, name: string, field = 'name'): Row => {
    const [row] = records.list(collection, owner, { [field]: name });
    if (!row) throw new Error(`The shop has no ${name} among its ${collection}`);
    return row;
  };
  return { add, find };
}
