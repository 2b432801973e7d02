import { randomBytes } from 'node:crypto';
import { backendPart } from './backend/backendPart';
import { catalogRules } from './catalog';
import { createDemoBusiness } from './demo/business';
import { demoSignIns } from './demo/team';
import { discountResources } from './discounts';
import { optionResources } from './entityOptions';
import { Identity } from './identity';
import { modifierResources } from './modifiers';
import { referenceRules } from './references';
import { Records } from './rest/records';
import { restPart } from './rest/restPart';
import { type CloudPart, serve } from './server';
import { createSessions, openKeys } from './session';
import { socketsPart } from './sockets/socketsPart';
import { openStore } from './store';
import { taxResources } from './taxes';
import { Tokens } from './tokens';
import { webPart } from './web';

export interface CloudOptions {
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
  const identity = new Identity(store);
  const sessions = createSessions(records, identity, new Tokens(store));

  const isNew = !records.list('businesses', 'system').length;
  const password = demoPassword ?? randomBytes(9).toString('base64url');
  if (isNew) await createDemoBusiness(records, identity, password);

  const isMember = (uid: string, businessId: number) =>
    records
      .list('users', 'system', { firebaseId: uid })
      .some(
        ({ id }) => records.list('business-users', `businesses/${businessId}`, { userId: id })[0]?.status === 'active',
      );

  const parts: CloudPart[] = [
    backendPart(store, { identity, isMember }),
    socketsPart(randomBytes(16).toString('base64url')),
    restPart({
      records,
      authenticate: sessions.authenticate,
      rules: { ...sessions.rules, ...referenceRules, ...catalogRules },
      resources: { ...optionResources, ...modifierResources, ...taxResources, ...discountResources },
      open: openKeys,
    }),
  ];
  if (webDirectory) parts.push(webPart(webDirectory));
  const server = await serve(parts, { host, port });
  return {
    port: server.port,
    signIns: demoSignIns,
    newPassword: isNew && !demoPassword ? password : null,
    close: () => server.close().then(() => store.close()),
  };
}
