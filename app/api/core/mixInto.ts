type Class = abstract new (...args: any[]) => object;

/** Copies the operations of the families onto the client; a name that two of them use is a mistake. */
export function mixInto(client: { prototype: object }, families: Class[]) {
  for (const { prototype } of families) {
    for (const name of Object.getOwnPropertyNames(prototype)) {
      if (name === 'constructor') continue;
      if (name in client.prototype) throw new Error(`Two endpoint families name an operation ${name}`);
      Object.defineProperty(client.prototype, name, Object.getOwnPropertyDescriptor(prototype, name)!);
    }
  }
}
