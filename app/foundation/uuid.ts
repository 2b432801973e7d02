/** A name that no other device gives (UUID, version 4). */
export const newUuid = (): string => crypto.randomUUID();
