import { ApiCore } from './ApiCore';

type Family = { prototype: ApiCore };

const joined = new WeakSet<Family>();

/** Copies the operations of a family onto the client, the first time that it is named. */
export function mixInto(client: Family, family: Family) {
  if (family === ApiCore || joined.has(family)) return;
  joined.add(family);
  // A family may build on another one.
  mixInto(client, Object.getPrototypeOf(family));
  const { constructor: _, ...operations } = Object.getOwnPropertyDescriptors(family.prototype);
  Object.defineProperties(client.prototype, operations);
}
