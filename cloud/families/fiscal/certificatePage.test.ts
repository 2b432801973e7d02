/*
 * Drives the setup page the way a phone does, against a test server opened afresh for each test
 * and closed afterwards. The tests take till steps through step, get a page key through openKey,
 * and hand that key to visit, which calls the page's answer directly and returns its HTML. Because
 * the page changes the same records that the steps read, a test can send a certificate in one call
 * and check the shop's state in the next.
 */
import type { Exchange } from '../../http';
import type { Row } from '../../rest/records';
import { openTestRest } from '../../rest/testing';
import { certificateOf, practiceCertificate } from '../../simulator/practiceCertificate';
import { certificatePart } from './certificatePage';

let rest: Awaited<ReturnType<typeof openTestRest>>;
let elena: Row;
beforeEach(async () => {
  rest = await openTestRest();
  elena = rest.member('Elena');
  const { businessDetail } = rest.cafe;
  // The shop starts in Spain without a tax number, so a practice certificate has to find one
  // elsewhere.
  const address = { ...businessDetail.address, country: { isoCode2: 'es' } };
  rest.records.update(rest.cafe, { businessDetail: { ...businessDetail, taxId: null, address } });
});
afterEach(() => rest.store.close());

const step = (method: string, name: string, body: object = {}) =>
  rest.send(elena, method, `v1/${rest.owner}/lite-verifactu/${name}`, body);
const statusOf = async () => JSON.parse((await step('GET', 'state')).text).activationStatus;
const openKey = async (user = elena): Promise<string> =>
  (await rest.ask(user, 'POST', 'v1/auth/external-token', { businessId: rest.cafe.id, origin: 'verifactu' })).token;

/** What the page says to whoever opens it, or sends this to it. */
async function visit(key: string, sent?: Record<string, string | File>) {
  // Response serves as the form encoder: it writes the multipart body and the content type with
  // the matching boundary, and both must come from the same object. A GET carries an empty form
  // too, which the page does not read.
  const form = new FormData();
  for (const [name, value] of Object.entries(sent ?? {})) form.set(name, value);
  const response = new Response(form);
  const headers = { 'content-type': response.headers.get('content-type'), 'accept-language': 'en' };
  const body = Buffer.from(await response.arrayBuffer());
  const exchange = { method: sent ? 'POST' : 'GET', path: `/verifactu/setup/${key}`, headers, body };
  const answer = await certificatePart(rest.tools).answer(exchange as unknown as Exchange);
  return String(answer.body);
}
const fileOf = (content: Buffer) => new File([new Uint8Array(content)], 'shop.p12');

test('a new shop practises: no step is passed over, and its sales count under the name on the certificate', async () => {
  await step('PUT', 'mode', { verifactuMode: 'business' });
  await step('PUT', 'fiscal', { verifactuMode: 'business', taxId: null, legalName: null });
  expect((await step('PUT', 'series', { series: [] })).status).toBe(409);
  const key = await openKey();
  expect(await visit(key)).toMatch(/tax office is not connected/);
  // Without a tax account an upload ends in notConnected, which has no text on the page and so
  // rejects. It happens before the key is ended, so the same key still works for practice.
  await expect(visit(key, { certificate: fileOf(practiceCertificate('X', 'x')), password: 'x' })).rejects.toThrow();
  expect(await visit(key, { practice: 'true' })).toMatch(/is saved/);
  expect(await statusOf()).toBe('credential_uploaded');
  await step('POST', 'authorization');
  await step('PUT', 'series', { series: [{ kind: 'sale', series: 'A', nextNumber: 7 }] });
  const products = [{ ...rest.itemOf('Latte'), orderReference: 'a' }];
  const sale = { businessId: rest.cafe.id, orderStatus: 'completed', products };
  const { id, total } = await rest.ask(elena, 'POST', 'v1/users/me/orders', sale);
  await rest.ask(elena, 'POST', `v1/users/me/orders/${id}/pay-cash`, { tenders: [{ type: 'cash', amount: total }] });
  const { records } = await rest.ask(elena, 'GET', `v1/${rest.owner}/verifactu/order-records?orderId=${id}`);
  // The series began at 7, hence A-000007. The number in the QR address is the page's example,
  // since the shop has none of its own.
  expect(records).toMatchObject([{ invoiceNumber: 'A-000007', qrUrl: expect.stringContaining('nif=89890001K') }]);
});

test('a key takes one certificate, and neither an older key nor one of somebody without the right takes any', async () => {
  await step('PUT', 'mode', { verifactuMode: 'business' });
  const old = await openKey();
  const key = await openKey();
  expect(await visit(old, { practice: 'true' })).toMatch(/used up/);
  await visit(key, { practice: 'true' });
  expect(await visit(key)).toMatch(/used up/);
  const barista = rest.records
    .list('business-users', rest.owner)
    .find(({ role, status }) => role === 'professional' && status === 'active')!;
  // The barista does get a key; it is the page that refuses, when shopOf checks the right of
  // whoever opened it.
  await expect(visit(await openKey(rest.records.get('users', barista.userId)!))).rejects.toThrow();

  const next = await openKey();
  const sent = { certificate: fileOf(practiceCertificate('Harbor SL', 'right', 'B12345674')), password: 'wrong' };
  // A wrong password leaves the key unspent, so the next line can try again with the same one.
  expect(await visit(next, sent)).toMatch(/does not open/);
  expect(await visit(next, { ...sent, password: 'right' })).toMatch(/is saved/);
  expect(JSON.parse((await step('GET', 'state')).text)).toMatchObject({ legalName: 'Harbor SL', taxId: 'B12345674' });
  // Neither the password, which is "right", nor a PEM header may be readable in what is stored.
  const kept = JSON.stringify(rest.records.list('tax-certificates', rest.owner));
  expect(kept).not.toMatch(/right|BEGIN/);
});

const company = { organizationName: 'Papelería Peña SL', '2.5.4.97': 'VATES-B12345674' };
test.each<[string, Record<string, string>, string, string]>([
  ['a company, not whoever signs for it', company, 'Papelería Peña SL', 'B12345674'],
  ['a person, as she is called', {}, 'Begoña Peña', '12345678Z'],
])('a certificate speaks for %s, and a second till takes nothing back', async (_, also, legalName, taxId) => {
  await step('PUT', 'mode', { verifactuMode: 'business' });
  // Practising first connects the shop, without which the upload below would be refused.
  await visit(await openKey(), { practice: 'true' });
  const person = { serialNumber: 'IDCES-12345678Z', givenName: 'Begoña', surname: 'Peña', commonName: 'PEÑA BEGOÑA' };
  // The fields in also are laid over the person's, so the company case holds both numbers and
  // VATES- has to win. With nothing added, IDCES-12345678Z gives 12345678Z, and the name comes
  // from given name and surname instead of the common name in capitals.
  const certificate = fileOf(certificateOf({ ...person, ...also }, 'right'));
  expect(await visit(await openKey(), { certificate, password: 'right' })).toMatch(/is saved/);
  // The second till sends nulls, and the certificate's name and number must outlast them.
  await step('PUT', 'fiscal', { verifactuMode: 'business', taxId: null, legalName: null });
  const state = JSON.parse((await step('GET', 'state')).text);
  expect(state).toMatchObject({ activationStatus: 'credential_uploaded', legalName, taxId });
});
