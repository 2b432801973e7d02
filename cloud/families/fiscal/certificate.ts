import forge from 'node-forge';
import { Refusal } from '../../http';
import type { Tools } from '../../rest/call';
import type { OwnerPath, Records, Row } from '../../rest/records';
import type { Answer } from '../../rest/who';
import { requireOffice } from './document';

const CERTIFICATES = 'tax-certificates';

/** What signs a shop's electronic receipts, as texts that begin with "-----BEGIN". */
export interface SigningKey {
  privateKey: string;
  certificate: string;
}

const refuse = (reason: string, message: string) => new Refusal(400, `tax_receipt/certificate_${reason}`, message);

const { commonName, organizationName, givenName, surname } = forge.pki.oids;

/**
 * Whom a certificate speaks for. European ones name a company as VATES-B12345674, beside whoever signs for it, and a person
 * as IDCES-12345678Z.
 */
function holderOf({ attributes }: forge.pki.Certificate['subject']): { name: string; taxId: string | null } {
  const fields = attributes.map(({ type, value, valueTagClass }) => {
    const isUnicode = Number(valueTagClass) === forge.asn1.Type.UTF8;
    return { type, text: isUnicode ? forge.util.decodeUtf8(String(value)) : String(value) };
  });
  const read = (...types: string[]) =>
    types.flatMap(type => fields.find(field => field.type === type)?.text ?? []).join(' ');
  const numberOf = (kind: string) =>
    fields.map(({ text }) => new RegExp(`^${kind}ES-(\\w{9})$`).exec(text)?.[1]).find(Boolean) ?? null;
  const [company, person] = [numberOf('VAT'), numberOf('IDC')];
  const name = company ? read(organizationName) : person && read(givenName, surname);
  return { name: name || read(commonName), taxId: company ?? person };
}

const isWrongPassword = (failure: unknown) => /MAC|password/i.test(String(failure));

/** Newer files lock the key with the bytes of the password, and only the seal around them with its letters. */
function open(file: Buffer, password: string): forge.pkcs12.Pkcs12Pfx {
  const content = forge.asn1.fromDer(file.toString('binary'));
  try {
    return forge.pkcs12.pkcs12FromAsn1(content, password);
  } catch (failure) {
    if (isWrongPassword(failure)) throw failure;
    // The seal was right. Without it, the library takes the password as it is given.
    (content.value as forge.asn1.Asn1[]).splice(2);
    return forge.pkcs12.pkcs12FromAsn1(content, forge.util.encodeUtf8(password));
  }
}

/** Reads a PKCS #12 file, or says why it cannot sign anything. */
function readKey(file: Buffer, password: string): SigningKey & { name: string; taxId: string | null; until: Date } {
  let content: forge.pkcs12.Pkcs12Pfx;
  try {
    content = open(file, password);
  } catch (failure) {
    throw isWrongPassword(failure)
      ? refuse('password', 'The password does not open this certificate')
      : refuse('unreadable', 'This is no certificate with a key');
  }
  const bagsOf = (type: string) => content.getBags({ bagType: type })[type] ?? [];
  const { pkcs8ShroudedKeyBag, keyBag, certBag } = forge.pki.oids;
  const key = [...bagsOf(pkcs8ShroudedKeyBag), ...bagsOf(keyBag)][0]?.key as forge.pki.rsa.PrivateKey | undefined;
  // The file may also hold those of whoever has issued it.
  const own = bagsOf(certBag)
    .map(({ cert }) => cert)
    .find(one => key && (one?.publicKey as forge.pki.rsa.PublicKey | undefined)?.n?.equals(key.n));
  if (!key || !own) throw refuse('unreadable', 'This is no certificate with a key');
  if (own.validity.notAfter.getTime() < Date.now()) throw refuse('over', 'This certificate has run out');
  return {
    privateKey: forge.pki.privateKeyToPem(key),
    certificate: forge.pki.certificateToPem(own),
    ...holderOf(own.subject),
    until: own.validity.notAfter,
  };
}

/** Keeps file and password locked, once they have been tried. Answers whom it names. */
export function keepCertificate(
  { records, vault }: Pick<Tools, 'records' | 'vault'>,
  owner: OwnerPath,
  { ecf, file, password }: { ecf: boolean; file: Buffer; password: string },
) {
  const { name, taxId, until } = readKey(file, password);
  const lock = (one: string | Buffer) => vault.lock(one).toString('base64');
  const kept = { ecf, name, until: until.toISOString(), locked: lock(file), lockedPassword: lock(password) };
  const [known] = records.list(CERTIFICATES, owner);
  if (known) records.update(known, kept);
  else records.insert(CERTIFICATES, owner, kept);
  return { name, taxId };
}

/** Without a file only the switch changes. */
export const uploadCertificate: Answer = async call => {
  const { records, owner, body, file } = call;
  requireOffice(records, owner);
  const ecf = body.ecf === true;
  const known = certificateOf(records, owner);
  if (file)
    keepCertificate(call, owner, {
      ...{ ecf, file: Buffer.from(await file.arrayBuffer()) },
      password: String(body.password ?? ''),
    });
  else if (known) records.update(known, { ecf });
  else throw refuse('missing', 'A certificate is needed');
};

export const certificateOf = (records: Records, owner: OwnerPath): Row | null =>
  records.list(CERTIFICATES, owner)[0] ?? null;

export function openKey({ records, vault }: Pick<Tools, 'records' | 'vault'>, owner: OwnerPath): SigningKey | null {
  const known = certificateOf(records, owner);
  if (!known) return null;
  const open = (locked: string) => vault.open(Buffer.from(locked, 'base64'));
  return readKey(open(known.locked), String(open(known.lockedPassword)));
}
