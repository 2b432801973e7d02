import type { LiteFiscalData } from '@/api/fiscalRecords';
import { MessageType } from '@/models/notifications/Message';
import { Refusal } from '../../http';
import { fullNameOf } from '../../identity/people';
import type { Call, Tools } from '../../rest/call';
import type { Rules } from '../../rest/family';
import { readAs } from '../../rest/fields';
import { managersOf, tellDevices } from '../../rest/notices';
import type { OwnerPath, Records, Row } from '../../rest/records';
import { type Answer, byManager, byStaff } from '../../rest/who';
import { withCountries } from '../accounts/references';
import { keepCertificate } from './certificate';
import { accountOf, cleanTaxId, openAccount } from './document';
import { seriesOf } from './spain';

// How a small Spanish shop begins to register its sales. Until an office takes them, its account is no more than what the
// shop has said so far, and registers nothing.

const businessOf = (records: Records, owner: OwnerPath) => records.get('businesses', Number(owner.split('/')[1]));

/** The law is that of one country. */
function spanishAccountOf({ records, owner }: Pick<Call, 'records' | 'owner'>): Row {
  const known = accountOf(records, owner);
  if (known?.country === 'es') return known;
  const country = businessOf(records, owner)?.businessDetail?.address?.country?.isoCode2;
  if (known || country !== 'es') throw new Refusal(409, 'verifactu/country', 'VeriFactu is for shops in Spain');
  return openAccount(records, owner, { country: 'es', isPractice: false, activationStatus: 'none' });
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

/** A person's number, and no company's. */
const OF_PERSON = /^(\d{8}|[XYZ]\d{7})[A-Z]$/;

/** Whoever sells in her own name is registered under it, whatever her shop is called, and answers for it herself. */
function knownOfSeller(records: Records, owner: OwnerPath, { taxId, address }: Partial<Row>): Partial<LiteFiscalData> {
  const [founder] = managersOf(records, owner);
  const fullName = founder && fullNameOf(records.get('users', founder));
  if (!fullName || !OF_PERSON.test(cleanTaxId(taxId) ?? '')) return {};
  return {
    legalName: fullName,
    legalRepresentativeName: fullName,
    legalRepresentativeTaxId: taxId,
    legalRepresentativeAddress: address,
  };
}

const state: Answer = ({ records, owner }) => {
  const account = accountOf(records, owner);
  const business = businessOf(records, owner);
  const { taxId = null, address = null, phoneNumber = null } = business?.businessDetail ?? {};
  const known = {
    taxId,
    address,
    phoneNumber,
    businessName: business?.name ?? null,
    legalName: business?.name ?? null,
    ...knownOfSeller(records, owner, { taxId, address }),
  };
  if (account?.country !== 'es') return { ...known, activationStatus: 'none', series: [] };
  const given = Object.entries(readAs(FISCAL, account)).filter(([, value]) => value !== null);
  const { activationStatus, externalReference = null } = account;
  return { ...known, ...Object.fromEntries(given), activationStatus, externalReference, series: seriesOf(account) };
};

/** How far a shop has come, in order. */
const STEPS = ['none', 'mode', 'fiscal', 'credential_uploaded', 'authorized', 'active'];

/** Whoever says something anew, perhaps at a second till, loses no step that was taken, and goes on selling. */
const keep = (call: Pick<Call, 'records' | 'owner'>, reached: string, fields: object = {}) => {
  const account = spanishAccountOf(call);
  const furthest = Math.max(...[reached, account.activationStatus].map(one => STEPS.indexOf(one)));
  return call.records.update(account, { ...fields, activationStatus: STEPS[furthest] });
};

/** Another way asks for another permission, so its steps begin anew. */
const saveMode: Answer = call => {
  const { verifactuMode } = call.body;
  if (!['business', 'tandrel'].includes(verifactuMode))
    throw new Refusal(400, 'verifactu/mode', 'There is no such way to register sales');
  const account = spanishAccountOf(call);
  if (account.activationStatus !== 'active' && account.verifactuMode !== verifactuMode)
    call.records.update(account, { activationStatus: 'mode' });
  keep(call, 'mode', { verifactuMode });
};

/** Who a business is that sends under its own name, its certificate says, and nobody takes that away. */
const saveFiscal: Answer = call => {
  const { taxId, legalName, legalRepresentativeTaxId, ...said } = readAs(FISCAL, call.body);
  const seller = said.verifactuMode === 'business' ? {} : { taxId: cleanTaxId(taxId), legalName };
  const numbers = { ...seller, legalRepresentativeTaxId: cleanTaxId(legalRepresentativeTaxId) };
  keep(call, 'fiscal', withCountries({ ...said, ...numbers }));
};

/** No step is passed over, whoever asks. */
function requireCredential(call: Call) {
  const { activationStatus } = spanishAccountOf(call);
  if (!['credential_uploaded', 'authorized', 'active'].includes(activationStatus))
    throw new Refusal(409, 'verifactu/credential', 'The certificate is missing');
}

const authorize: Answer = call => {
  requireCredential(call);
  keep(call, 'authorized');
};

/** A series that is in use only goes forward: no number comes again. */
const saveSeries: Answer = call => {
  requireCredential(call);
  const known = seriesOf(spanishAccountOf(call));
  const series = known.map(one => {
    const sent = (call.body.series ?? []).find(({ kind }: Row) => kind === one.kind);
    if (!sent) return one;
    const [name, nextNumber] = [String(sent.series ?? '').trim(), Number(sent.nextNumber)];
    const isUsed = name === one.series && nextNumber < one.nextNumber;
    if (!name || !Number.isInteger(nextNumber) || nextNumber < 1 || isUsed)
      throw new Refusal(
        400,
        'verifactu/series_number',
        'A series needs a code and a next number that was not given yet',
      );
    return { kind: one.kind, series: name, nextNumber };
  });
  if (new Set(series.map(one => one.series)).size < series.length)
    throw new Refusal(400, 'verifactu/series_same', 'Each series needs a code of its own');
  keep(call, 'active', { series });
};

/**
 * Keeps what signs the records of a shop, and has its tills go on. A business that registers under its own name is who its
 * certificate says.
 */
export function takeCredential(
  tools: Pick<Tools, 'records' | 'vault'>,
  owner: OwnerPath,
  credential: { file: Buffer; password: string },
) {
  const { records } = tools;
  const { name, taxId } = keepCertificate(tools, owner, { ecf: false, ...credential });
  const { verifactuMode } = keep({ records, owner }, 'credential_uploaded');
  if (verifactuMode === 'business')
    keep({ records, owner }, 'credential_uploaded', { ...(name && { legalName: name }), ...(taxId && { taxId }) });
  for (const userId of managersOf(records, owner))
    tellDevices(records, records.get('users', userId)!, {
      type: MessageType.CONFIGURATION,
      extra: 'credential_uploaded',
    });
}

/** From now on the practice office hears of what the shop sells. */
export const practise = ({ records }: Pick<Tools, 'records'>, owner: OwnerPath) =>
  records.update(spanishAccountOf({ records, owner }), { isPractice: true });

/** Whom a practice certificate has to name. */
export function taxpayerOf(records: Records, owner: OwnerPath) {
  const account = accountOf(records, owner);
  const business = businessOf(records, owner);
  const taxId = cleanTaxId(account?.taxId ?? business?.businessDetail?.taxId);
  const { legalName } = knownOfSeller(records, owner, { taxId });
  return { name: String(account?.legalName ?? legalName ?? business?.name ?? ''), taxId };
}

export const liteRules: Rules = {
  // Its receipts begin with who sells.
  'GET LITE_VERIFACTU_BUSINESS_STATE': byStaff(state),
  'PUT LITE_VERIFACTU_BUSINESS_MODE': byManager(saveMode),
  'PUT LITE_VERIFACTU_BUSINESS_FISCAL': byManager(saveFiscal),
  'POST LITE_VERIFACTU_BUSINESS_AUTHORIZATION': byManager(authorize),
  'PUT LITE_VERIFACTU_BUSINESS_SERIES': byManager(saveSeries),
};
