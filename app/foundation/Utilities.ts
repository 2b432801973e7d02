import * as attributes from './captions/attributes';
import * as cardMarks from './captions/cardMarks';
import * as catalogAttributes from './captions/catalogAttributes';
import * as documentAttributes from './captions/documentAttributes';
import * as uberEats from './captions/uberEats';
import * as device from './device';
import * as cards from './format/cards';
import * as clock from './format/clock';
import * as dateFields from './format/dateFields';
import * as dates from './format/dates';
import * as distances from './format/distances';
import * as labels from './format/labels';
import * as money from './format/money';
import * as names from './format/names';
import * as periods from './format/periods';
import * as phones from './format/phones';
import * as layout from './layout';
import { error, serializeErrorForLog } from './logs/errors';
import { sanitizeSensitiveData } from './logs/sanitizeSensitiveData';
import * as maps from './maps';
import * as permissions from './permissions';
import * as requests from './requests';

/**
 * Everything of the small function modules under one name, for screens and managers. Records, and whatever else runs
 * without a device, import the modules themselves.
 */
export const Utilities = {
  ...attributes,
  ...cardMarks,
  ...cards,
  ...catalogAttributes,
  ...clock,
  ...dateFields,
  ...dates,
  ...device,
  ...distances,
  ...documentAttributes,
  ...labels,
  ...layout,
  ...maps,
  ...money,
  ...names,
  ...periods,
  ...permissions,
  ...phones,
  ...requests,
  ...uberEats,
  error,
  serializeErrorForLog,
  sanitizeSensitiveData,
};
