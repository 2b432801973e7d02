import { randomBytes } from 'node:crypto';
import { accountRules } from './accounts';
import { backendPart } from './backend/backendPart';
import { catalogRules } from './catalog';
import { catalogEditingRules, catalogResources } from './catalogEditing';
import { catalogMenuRules } from './catalogMenus';
import { createDemoBusiness } from './demo/business';
import { createManyItems } from './demo/manyItems';
import { demoSignIns } from './demo/team';
import { discountResources, discountRules } from './discounts';
import { createDisplays } from './displays';
import { optionResources, optionRules } from './entityOptions';
import { Files, filesPart } from './files';
import { fiscalRules } from './fiscal';
import { Identity } from './identity';
import { modifierResources } from './modifiers';
import { orderStateRules } from './orderStates';
import { orderRules } from './orders';
import { cardSalePart, paymentResources, paymentRules } from './payments';
import { Pins } from './pins';
import { referenceRules } from './references';
import { Records } from './rest/records';
import { restPart } from './rest/restPart';
import { type CloudPart, serve } from './server';
import { serviceResourceRules } from './serviceResources';
import { createSessions, openKeys } from './session';
import { shiftRules } from './shifts';
import { findPrinters, installPrinters, openPrinters } from './simulator/printers';
import { simulatorPart } from './simulator/simulatorPart';
import { socketsPart } from './sockets/socketsPart';
import { openStore } from './store';
import { taxResources, taxRules } from './taxes';
import { teamResources, teamRules } from './team';
import { tenderResources, tenderRules } from './tenders';
import { terminalResources, terminalRules } from './terminals';
import { Tokens } from './tokens';
import { transactionRules } from './transactions';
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
  const sessions = createSessions(records, identity, new Tokens(store), pins);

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
  const displays = createDisplays(backend.documents);
  const parts: CloudPart[] = [
    backend,
    simulatorPart(store, printers),
    socketsPart(randomBytes(16).toString('base64url')),
    filesPart(files, sessions.authenticate),
    cardSalePart,
    restPart({
      records,
      files,
      authenticate: sessions.authenticate,
      rules: {
        ...sessions.rules,
        ...accountRules,
        ...referenceRules,
        ...teamRules,
        ...shiftRules,
        ...optionRules,
        ...fiscalRules,
        ...catalogRules,
        ...catalogEditingRules,
        ...catalogMenuRules,
        ...discountRules,
        ...taxRules,
        ...orderRules,
        ...orderStateRules,
        ...serviceResourceRules,
        ...paymentRules,
        ...transactionRules,
        ...tenderRules,
        ...terminalRules,
        ...displays.rules,
      },
      resources: {
        ...teamResources,
        ...optionResources,
        ...catalogResources,
        ...modifierResources,
        warehouses: { list: 'warehouses' },
        ...discountResources,
        ...taxResources,
        ...paymentResources,
        ...tenderResources,
        ...terminalResources,
        ...displays.resources,
      },
      open: openKeys,
    }),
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
