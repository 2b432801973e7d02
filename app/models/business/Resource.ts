/*
 * Describes stored files and the record that each belongs to. A Resource holds an Entity, whose
 * `type` and `entityId` only together point to the owner. The constants double as types, so one
 * name serves both as a value and as the union of its strings.
 */
import { DeveloperConstants } from '@/foundation/DeveloperConstants';
import { Model, type OneOf } from '../Model';

/**
 * `as const` keeps the literal texts; without it the type below could be no narrower than string.
 */
export const ResourceAccess = {
  PUBLIC: 'public',
  PRIVATE: 'private',
} as const;
export type ResourceAccess = OneOf<typeof ResourceAccess>;

export const ResourceEntityType = {
  USERS: 'users',
  BUSINESS: 'business',
  BUSINESS_CATEGORIES: 'business_categories',
  USERS_DOCUMENTS: 'users_documents',
} as const;
export type ResourceEntityType = OneOf<typeof ResourceEntityType>;

/** Whom a stored file belongs to. */
export class Entity extends Model {
  static override dates = ['createdAt'];

  id: number | null = null;
  type: ResourceEntityType | null = null;
  entityId: number | null = null;
  createdAt: Date | null = null;
}

/** A stored file. */
export class Resource extends Model {
  static override nested = { entity: () => Entity };
  static override dates = ['expiresAt', 'createdAt', 'updatedAt'];

  id: number | null = null;
  code: string | null = null;
  userId: number | null = null;
  access: ResourceAccess | null = null;
  entity: Entity | null = null;
  name: string | null = null;
  reference: string | null = null;
  originalName: string | null = null;
  path: string | null = null;
  url: string | null = null;
  expiresAt: Date | null = null;
  createdAt: Date | null = null;
  updatedAt: Date | null = null;
  encoding: string | null = null;
  mimeType: string | null = null;
  size: number | null = null;

  /** Shows a private file to the signed-in user, whose session the request must carry. */
  getSecureUrl() {
    // Uses `code`, not `id` or `url`. It must be set by then, as a null would end up in the path
    // as the text "null".
    return `${DeveloperConstants.HOST_DOMAIN}/v1/resource/me/${this.code}/view`;
  }
}
