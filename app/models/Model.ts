import { readDate, readDay, writeDay } from '@/foundation/format/readDate';

export type Json = Record<string, any>;
/** The values of an enumeration table; a newer server may send others, so any text is accepted. */
export type OneOf<Table> = Table[keyof Table] | (string & {});
export type Kind<M extends Model = Model> = new () => M;

const copy = (value: any): any => {
  if (Array.isArray(value)) return value.map(copy);
  return value && typeof value === 'object' ? JSON.parse(JSON.stringify(value)) : (value ?? null);
};

const build = (kind: () => Kind, value: any): any => {
  if (Array.isArray(value)) return value.filter(Boolean).map(one => build(kind, one));
  return value ? new (kind())().deserialize(value) : null;
};

/**
 * A record of the server. Every field needs an initialiser, or its key counts as undeclared:
 * undeclared keys are kept apart and written back, so no JSON can replace a method.
 */
export abstract class Model {
  /** Classes of the nested records, as functions since records refer to each other in circles. */
  static nested: Record<string, () => Kind> = {};
  static dates: readonly string[] = [];
  /** Days without a time, as a birthday: held as their midnight here, written as `2026-03-01`. */
  static wholeDays: readonly string[] = [];
  /** Made when needed: most records of a long list have none. */
  #rest: Json | null = null;

  deserialize(source?: object | null): this {
    const { nested, dates, wholeDays } = this.constructor as typeof Model;
    const self = this as Json;
    const values: Json | null | undefined = source instanceof Model ? source.toJSON() : source;
    // A catalog holds thousands of records; `for in` reads them a third faster than `Object.entries`.
    for (const key in values) {
      const value = values[key];
      if (!Object.hasOwn(this, key)) (this.#rest ??= Object.create(null) as Json)[key] = copy(value);
      else if (nested[key]) self[key] = build(nested[key], value);
      else if (dates.includes(key)) self[key] = readDate(value);
      else if (wholeDays.includes(key)) self[key] = readDay(value);
      else self[key] = copy(value);
    }
    this.normalize();
    return this;
  }

  /** The record's own rules, applied after its fields are filled. */
  protected normalize(): void {}

  /** A value that this version has no field for; once it has one, that field. */
  undeclared(key: string): unknown {
    return Object.hasOwn(this, key) ? (this as Json)[key] : this.#rest?.[key];
  }

  /** The same record with some fields changed. Both share their nested records, which are then replaced, never changed. */
  copyWith(changes: Partial<this> = {}): this {
    const changed: this = new (this.constructor as Kind<this>)();
    changed.#rest = this.#rest && Object.assign(Object.create(null), this.#rest);
    return Object.assign(changed, this, changes);
  }

  toJSON(): Json {
    const json: Json = { ...this.#rest, ...this };
    for (const day of (this.constructor as typeof Model).wholeDays) json[day] = writeDay(json[day]);
    return json;
  }
}

/** A record as JSON text, for route parameters and preferences: `class OrderSerialized extends twinOf(() => Order) {}` */
export const twinOf = <M extends Model>(kind: () => Kind<M>) =>
  class {
    constructor(readonly payload: string) {}
    deserialize(): M {
      return new (kind())().deserialize(JSON.parse(this.payload));
    }
  };
