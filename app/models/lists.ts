type Entry = { id: unknown };

/** The list with the entry in place of the one that has its id, or at the end. */
export const upsertById = <T extends Entry>(list: readonly T[] | null, entry: T): T[] => {
  const next = [...(list ?? [])];
  const index = next.findIndex(other => other.id === entry.id);
  next.splice(index < 0 ? next.length : index, 1, entry);
  return next;
};

/** Brings a changed entry into its parent's list, or takes it out when it now belongs to another parent. */
export const refreshRelationship = <T extends Entry>(list: readonly T[] | null, entry: T, belongs: boolean): T[] => {
  const found = list?.find(other => other.id === entry.id);
  return list && found && !belongs ? list.filter(other => other !== found) : upsertById(list, entry);
};
