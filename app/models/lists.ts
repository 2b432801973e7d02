type Entry = { id: unknown };

/** What is not saved yet has no id, and is nobody's other version. */
const findSame = <T extends Entry>(list: readonly T[] | null, { id }: T) =>
  id ? list?.find(other => other.id === id) : undefined;

/** The list with the entry in place of the one that has its id, or at the end. */
export const upsertById = <T extends Entry>(list: readonly T[] | null, entry: T): T[] => {
  const known = findSame(list, entry);
  return known ? list!.map(other => (other === known ? entry : other)) : [...(list ?? []), entry];
};

/** Brings a changed entry into its parent's list, or takes it out when it now belongs to another parent. */
export const refreshRelationship = <T extends Entry>(list: readonly T[] | null, entry: T, belongs: boolean): T[] => {
  const known = findSame(list, entry);
  return known && !belongs ? list!.filter(other => other !== known) : upsertById(list, entry);
};
