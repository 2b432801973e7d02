import type { Kind, Model } from '@/models/Model';
import { SimpleActionResponse } from '@/models/SimpleActionResponse';

/** How answers are read: the whole body, or the list in one of its fields. */
export const one =
  <M extends Model>(kind: Kind<M>) =>
  (body: any): M =>
    new kind().deserialize(body);

export const list =
  <M extends Model>(kind: Kind<M>, field: string) =>
  (body: any): M[] =>
    body[field].map(one(kind));

/** A list that the server may leave out when it is empty. */
export const listOrNone =
  <M extends Model>(kind: Kind<M>, field: string) =>
  (body: any): M[] =>
    (body?.[field] ?? []).map(one(kind));

/** A list under one of its names, or the answer itself; anything else holds none. */
export const tolerantList =
  <M extends Model>(kind: Kind<M>, ...fields: string[]) =>
  (body: any): M[] => {
    const found = fields.map(field => body?.[field]).find(value => value != null) ?? body;
    return Array.isArray(found) ? found.map(one(kind)) : [];
  };

export const nothing = () => undefined;
export const simple = one(SimpleActionResponse);
