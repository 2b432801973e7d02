/*
 * Holds a photo or file kept with an appointment and reduces it to the three fields a person
 * edits. Each constant object shares its name with a type, so one name serves both for values and
 * for checking. A new entry starts from the draft of an empty record, so blank and stored ones
 * share the same defaults.
 */
import { Model, type OneOf } from '../Model';

export const ServiceResourceType = { BEFORE: 'before', AFTER: 'after', NONE: 'none' } as const;
export type ServiceResourceType = OneOf<typeof ServiceResourceType>;

export const ServiceResourceAccess = {
  /** Shown on the social wall. */
  PUBLIC: 'public',
  PRIVATE: 'private',
} as const;
export type ServiceResourceAccess = OneOf<typeof ServiceResourceAccess>;

export type ServiceResourceDraft = { type: ServiceResourceType; access: ServiceResourceAccess; note: string };

/** A photo or file of an appointment. */
export class ServiceResource extends Model {
  static override dates = ['createdAt'];
  id: number | null = null;
  serviceId: number | null = null;
  businessId: number | null = null;
  professionalUserId: number | null = null;
  requestUserId: number | null = null;
  customerId: number | null = null;
  relatedPersonCustomerId: number | null = null;
  resourceId: number | null = null;
  type: ServiceResourceType | null = null;
  access: ServiceResourceAccess | null = null;
  note: string | null = null;
  resourceUrl: string | null = null;
  createdAt: Date | null = null;

  /** The part that a person edits. */
  draft(): ServiceResourceDraft {
    // A missing access becomes 'private', so nothing reaches the social wall merely because the
    // field was null.
    return {
      type: this.type ?? ServiceResourceType.NONE,
      access: this.access ?? ServiceResourceAccess.PRIVATE,
      note: this.note ?? '',
    };
  }
}

export const emptyServiceResourceDraft = () => new ServiceResource().draft();
