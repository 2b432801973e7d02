import type { LiteFiscalData } from '@/api/fiscalRecords';
import { Refusal } from '../../http';
import type { Call } from '../../rest/call';
import type { Rules } from '../../rest/family';
import { readAs } from '../../rest/fields';
import type { Row } from '../../rest/records';
import { type Answer, byManager, byStaff } from '../../rest/who';
import { withCountries } from '../accounts/references';
import { taxAccountOf } from './document';
import { seriesOf } from './spain';

// How a small Spanish shop begins to register its sales.

/** Nobody is made to believe that her sales are registered where no office is reached. */
function accountOf({ records, owner }: Call): Row {
  const account = taxAccountOf(records, owner);
  if (account?.country !== 'es') throw new Refusal(501, 'server/not_available', 'The tax office is not connected here');
  return account;
}

const FISCAL: Record<keyof LiteFiscalData, 'text' | 'record'> = {
  verifactuMode: 'text',
  taxId: 'text',
  legalName: 'text',
  address: 'record',
  legalRepresentativeName: 'text',
  legalRepresentativeTaxId: 'text',
  legalRepresentativeAddress: 'record',
};

const state: Answer = call => {
  const { records, owner } = call;
  const account = taxAccountOf(records, owner);
  const business = records.get('businesses', Number(owner.split('/')[1]));
  const { taxId = null, address = null, phoneNumber = null } = business?.businessDetail ?? {};
  const known = {
    taxId,
    address,
    phoneNumber,
    businessName: business?.name ?? null,
    legalName: business?.name ?? null,
  };
  if (account?.country !== 'es') return { ...known, activationStatus: 'none', series: [] };
  const given = Object.entries(readAs(FISCAL, account)).filter(([, value]) => value !== null);
  const { activationStatus, externalReference = null } = account;
  return { ...known, ...Object.fromEntries(given), activationStatus, externalReference, series: seriesOf(account) };
};

/** A step that was taken stays taken: whoever goes back to correct something is as far as before. */
const keep = (call: Call, activationStatus: string, fields: object = {}) => {
  const account = accountOf(call);
  const isActive = account.activationStatus === 'active';
  call.records.update(account, { ...fields, activationStatus: isActive ? 'active' : activationStatus });
};

const saveMode: Answer = call => {
  const { verifactuMode } = call.body;
  if (!['business', 'tandrel'].includes(verifactuMode))
    throw new Refusal(400, 'verifactu/mode', 'There is no such way to register sales');
  keep(call, 'mode', { verifactuMode });
};

/** The practice office asks for no certificate, so the next step is to allow it. */
const saveFiscal: Answer = call => keep(call, 'credential_uploaded', withCountries(readAs(FISCAL, call.body)));

const authorize: Answer = call => keep(call, 'authorized');

/** A series that is in use only goes forward: no number comes again. */
const saveSeries: Answer = call => {
  const known = seriesOf(accountOf(call));
  const series = known.map(one => {
    const sent = (call.body.series ?? []).find(({ kind }: Row) => kind === one.kind);
    if (!sent) return one;
    const [name, nextNumber] = [String(sent.series ?? '').trim(), Number(sent.nextNumber)];
    const isUsed = name === one.series && nextNumber < one.nextNumber;
    if (!name || !Number.isInteger(nextNumber) || nextNumber < 1 || isUsed)
      throw new Refusal(400, 'verifactu/series', 'A series needs a code and a next number that was not given yet');
    return { kind: one.kind, series: name, nextNumber };
  });
  if (new Set(series.map(one => one.series)).size < series.length)
    throw new Refusal(400, 'verifactu/series', 'Each series needs a code of its own');
  keep(call, 'active', { series });
};

export const liteRules: Rules = {
  // Its receipts begin with who sells.
  'GET LITE_VERIFACTU_BUSINESS_STATE': byStaff(state),
  'PUT LITE_VERIFACTU_BUSINESS_MODE': byManager(saveMode),
  'PUT LITE_VERIFACTU_BUSINESS_FISCAL': byManager(saveFiscal),
  'POST LITE_VERIFACTU_BUSINESS_AUTHORIZATION': byManager(authorize),
  'PUT LITE_VERIFACTU_BUSINESS_SERIES': byManager(saveSeries),
};
