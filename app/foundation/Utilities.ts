import * as attributes from './attributes';
import * as cardMarks from './cardMarks';
import * as cards from './cards';
import * as catalogAttributes from './catalogAttributes';
import * as clock from './clock';
import * as dateFields from './dateFields';
import * as dates from './dates';
import * as device from './device';
import * as distances from './distances';
import * as documentAttributes from './documentAttributes';
import { error, serializeErrorForLog } from './errors';
import * as labels from './labels';
import * as layout from './layout';
import { sanitizeSensitiveData } from './logs/sanitizeSensitiveData';
import * as maps from './maps';
import * as money from './money';
import * as names from './names';
import * as periods from './periods';
import * as permissions from './permissions';
import * as phones from './phones';
import * as requests from './requests';
import * as uberEats from './uberEats';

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
