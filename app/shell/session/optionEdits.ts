/*
 * Changes the options and meta flags of a business or of the signed-in person. The update
 * functions wait for the server and then call their local counterpart, which changes the record in
 * memory. That record is found through `holder`, and when there is none, no record changes.
 */
import { EventManager, EventType } from '@/foundation/EventManager';
import { EntityMeta } from '@/models/accounts/EntityMeta';
import { EntityOption, type EntityOptionReference } from '@/models/accounts/EntityOption';
import { getBusinessById } from './business';
import { server } from './server';
import { noteChange, state } from './state';

type Id = number | null;

/** The record in memory to which a change on the server applies. */
const holder = (userId: Id, businessId: Id) => {
  // A business id wins over a user id; null and 0 both count as no business.
  if (businessId) return getBusinessById(businessId);
  return userId && userId === state.user?.id ? state.user : null;
};

/** Changes one option on the server and then here, so that every screen follows at once. */
export async function updateEntityOption(
  userId: Id,
  businessId: Id,
  reference: EntityOptionReference,
  value: boolean,
  stringValue?: string,
) {
  // If the server call fails, the error reaches the caller before memory is touched or the event
  // is sent.
  await (await server()).updateEntityOption(userId, businessId, reference, value, stringValue);
  applyEntityOptionReferenceLocally(userId, businessId, reference, value, stringValue);
  // Tabs and tiles depend on some of them.
  EventManager.getInstance().dispatchEvent(EventType.TAB_BAR_OPTION_CHANGED);
}

export function applyEntityOptionReferenceLocally(
  userId: Id,
  businessId: Id,
  reference: EntityOptionReference,
  value: boolean,
  stringValue?: string | null,
) {
  const held = holder(userId, businessId);
  if (held) (held.entityOption ??= new EntityOption()).applyReference(reference, value, stringValue);
  noteChange();
}

export function applyEntityOptionsLocally(userId: Id, businessId: Id, options: object) {
  const held = holder(userId, businessId);
  // Given options win over the held ones, and the rest stay. The result is a new object, so an
  // earlier reference to `entityOption` keeps the old values.
  if (held) held.entityOption = new EntityOption().deserialize({ ...held.entityOption?.toJSON(), ...options });
}

type MetaFlags = Partial<Pick<EntityMeta, 'requirePhoneNumber' | 'requirePhoneValidation'>>;

export async function updateEntityMetaFlags(userId: Id, businessId: Id, flags: MetaFlags) {
  await (await server()).updateEntityMeta(userId, businessId, flags);
  applyEntityMetaFlagsLocally(userId, businessId, flags);
}

export function applyEntityMetaFlagsLocally(userId: Id, businessId: Id, flags: MetaFlags) {
  const held = holder(userId, businessId);
  if (!held) return;
  const meta = (held.entityMeta ??= new EntityMeta());
  // Only booleans are copied: `{ requirePhoneNumber: false }` switches that flag off and leaves
  // `requirePhoneValidation` as it was.
  for (const flag of ['requirePhoneNumber', 'requirePhoneValidation'] as const)
    if (typeof flags[flag] === 'boolean') meta[flag] = flags[flag];
  noteChange();
}
