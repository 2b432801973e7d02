/*
 * Declares the settings of an account as resources for managers: options, metadata, the numbering
 * of orders and revenue centers. Most of it is data that says which model, list and first values a
 * resource has. Switching an option and checking the passcode are rules with code of their own,
 * and the check is open to staff as well.
 */
import { EntityMeta } from '@/models/accounts/EntityMeta';
import { EntityOption, EntityOptionReference } from '@/models/accounts/EntityOption';
import { RevenueCenter } from '@/models/business/RevenueCenter';
import { OrderSequence } from '@/models/orders/OrderSequence';
import { Refusal } from '../http';
import type { Family } from '../rest/family';
import { announce } from '../rest/feed';
import type { Row } from '../rest/records';
import { type Resource, singleOf } from '../rest/resources';
import { type Answer, byManager, byStaff } from '../rest/who';
import { initialOptions } from './accounts';

/**
 * A series begins at 1 with nothing around the number. takeNumber inserts these values too when an
 * account has no series yet.
 */
const firstNumber = { sequence: 1, prefix: null, suffix: null, separator: null, padLength: 0 };

/**
 * The preview is worked out on a model made from the row, so looking at it does not use up the
 * number.
 */
const numbered = (row: Row) => ({ ...row, preview: new OrderSequence().deserialize(row).getNextNumber() });

/** The numbers of orders, invoices and other papers. */
export const documentNumbers: Resource = {
  model: OrderSequence,
  list: 'sequences',
  single: firstNumber,
  steps: { reset: { sequence: 1 } },
  compose: () => numbered,
};

/** Options are switched one by one, by the names that devices know them under. */
const switchOption: Answer = async call => {
  const { reference, value, stringValue } = call.body;
  const isPasscode = reference === EntityOptionReference.SETTINGS_PASSCODE_REQUIRED;
  // Runs before the options are read and checked, so a passcode and the switch that requires it
  // can be sent in one request.
  if (isPasscode && stringValue) await call.pins.setPasscode(call.owner, stringValue);
  const row = singleOf(call, 'entity-options', initialOptions);
  const options = new EntityOption().deserialize(row);
  // Switching the requirement on needs a passcode, either sent now or kept from before. Otherwise
  // it would lock the settings behind something that nobody can enter.
  if (isPasscode && value === true && !stringValue && !options.hasSettingsPasscode)
    throw new Refusal(400, 'passcode/missing', 'Choose a passcode first');
  // Just a real true switches on; 1 or "true" counts as off.
  options.applyReference(reference, value === true, stringValue);
  announce(call, 'entity-option', 'updated', call.records.update(row, options.toJSON()));
};

/** How an account works, as its owner has set it. */
export const entityOptions: Family = {
  rules: {
    'PUT ENTITY_OPTION_BUSINESS_UPDATE': byManager(switchOption),
    'POST SETTINGS_PASSCODE_BUSINESS_CHECK': byStaff(({ pins, owner, caller, body }) =>
      pins.checkPasscode(owner, `person ${caller.user.id}`, body.passcode),
    ),
  },
  resources: {
    'entity-options': byManager({
      model: EntityOption,
      list: 'entityOptions',
      single: initialOptions,
      copied: 'entity-option',
    }),
    'entity-meta': byManager({ model: EntityMeta, list: 'entityMeta', single: {} }),
    'order-sequence': byManager(documentNumbers),
    'revenue-centers': byManager({
      model: RevenueCenter,
      list: 'revenueCenters',
      steps: { archive: { archived: true } },
    }),
  },
};
