import type { HostedDocument, Query } from './contract';

/** The value that a condition or an order names; a field may be a path into maps. */
export const valueAt = (data: unknown, field: string) =>
  field
    .split('.')
    .reduce<any>((value, step) => (value && Object.hasOwn(Object(value), step) ? value[step] : undefined), data);

/** As a query asks for them, else by their ids. What lacks the field is no part of the answer. */
export function inOrder(documents: HostedDocument[], orderBy: Query['orderBy']): HostedDocument[] {
  const [field, direction] = orderBy ?? [];
  const sign = direction === 'desc' ? -1 : 1;
  return documents
    .map(document => ({ document, key: field ? valueAt(document.data, field) : document.path }))
    .filter(({ key }) => key !== undefined)
    .sort((a, b) => (a.key < b.key ? -sign : a.key > b.key ? sign : 0))
    .map(({ document }) => document);
}
