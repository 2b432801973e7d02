import { randomBytes } from 'node:crypto';
import { backendPart } from './backend/backendPart';
import { createDemoBusiness } from './demo/business';
import { createManyItems } from './demo/manyItems';
import { demoSignIns } from './demo/team';
import { families } from './families';
import { cardSalePart } from './families/payments';
import { Files, filesPart } from './files';
import { Identity } from './identity/Identities';
import { outboxPart } from './identity/outbox';
import { Pins } from './identity/pins';
import { Sessions } from './identity/Sessions';
import { Tokens } from './identity/tokens';
import { Records } from './rest/records';
import { Requests } from './rest/requests';
import { restPart } from './rest/restPart';
import { type CloudPart, serve } from './server';
import { findPrinters, installPrinters, openPrinters } from './simulator/printers';
import { simulatorPart } from './simulator/simulatorPart';
import { socketsPart } from './sockets/socketsPart';
import { openStore } from './store';
import { webPart } from './web';

interface CloudOptions {
  host: string;
  port: number;
  /** Or `:memory:`, for tests. */
  dataDirectory: string;
  webDirectory?: string;
  demoPassword?: string;
}

/** Puts the shares of the local cloud together, with the demo business in a new store. */
export async function startCloud({ host, port, dataDirectory, webDirectory, demoPassword }: CloudOptions) {
  const store = openStore(dataDirectory);
  const records = new Records(store);
  const files = new Files(store, records);
  const identity = new Identity(store);
  const pins = new Pins(records);
  const sessions = new Sessions(records, new Tokens(store));

  const isNew = !records.list('businesses', 'system').length;
  const password = demoPassword ?? randomBytes(9).toString('base64url');
  if (isNew) await createDemoBusiness(records, identity, pins, password);
  else if (demoPassword) for (const { email } of demoSignIns) await identity.setPassword(email, demoPassword);

  const printers = await openPrinters(port);
  const cafe = `businesses/${records.list('businesses', 'system')[0].id}` as const;
  if (isNew) installPrinters(records, cafe, printers);
  else findPrinters(records, cafe, printers);

  const isMember = (uid: string, businessId: number) =>
    records
      .list('users', 'system', { firebaseId: uid })
      .some(
        ({ id }) => records.list('business-users', `businesses/${businessId}`, { userId: id })[0]?.status === 'active',
      );

  const backend = backendPart(store, { identity, isMember });
  const { documents } = backend;
  const parts: CloudPart[] = [
    backend,
    simulatorPart(store, printers),
    socketsPart(randomBytes(16).toString('base64url')),
    filesPart(files, token => sessions.authenticate(token)),
    outboxPart(records),
    cardSalePart,
    restPart({ records, requests: new Requests(store), files, documents, identity, sessions, pins }, families),
  ];
  if (webDirectory) parts.push(webPart(webDirectory));
  const server = await serve(parts, { host, port });
  return {
    records,
    port: server.port,
    signIns: demoSignIns,
    /** Fills the café's catalog, for measurements. */
    addItems: (count: number) =>
      createManyItems(records, `businesses/${records.list('businesses', 'system')[0].id}`, count),
    newPassword: isNew && !demoPassword ? password : null,
    close: () => server.close().then(() => store.close()),
  };
}
