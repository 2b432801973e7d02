/** The type of an enumeration's values; a text that only a newer server knows is accepted too. */
export type ValueOf<Table> = Table[keyof Table] | (string & {});
