/*
 * Builds the whole local cloud over one store and starts serving it. Devices are opened first,
 * since their addresses go into the records; then a new store is filled with demo shops, or an old
 * one is brought up to date, and only then does the server accept requests. Work that falls due
 * runs once at the start and then at intervals, while figures of past days are prepared in the
 * background. The returned object gives access to the running cloud and closes it in the order
 * that its parts need.
 */
import { randomBytes } from 'node:crypto';
import { backendPart } from './backend/backendPart';
import { Documents } from './backend/documents';
import { isClockLate } from './clock';
import { noticeCopy } from './copies';
import { createManyCustomers } from './demo/manyCustomers';
import { createManyItems } from './demo/manyItems';
import { openShops } from './demo/openShops';
import { createYear } from './demo/parts/year';
import { demoSignIns, shops } from './demo/shops';
import { families } from './families';
import { mayWriteTo } from './families/chats';
import { invoiceEndedPeriods } from './families/collections/periods';
import { publishedCalendarsPart, readDueCalendars } from './families/connectedCalendars';
import { prepareFigures } from './families/dashboards/operations';
import { certificatePart } from './families/fiscal/certificatePage';
import { FiscalPost } from './families/fiscal/sending';
import { watchTickets } from './families/orders/proxyTickets';
import { beginPlanned } from './families/orders/workstationTasks';
import { shopPagePart } from './families/presence/shopPagePart';
import { chargeDueMembers } from './families/subscriptions/charges';
import { holdReserved } from './families/tables/reservable';
import { Files, filesPart } from './files';
import { floorPlansPart } from './floorPlans';
import { administrator, ensureAdministrator } from './identity/administrator';
import { Identity } from './identity/Identities';
import { outboxPart } from './identity/outbox';
import { Pins } from './identity/pins';
import { recoveryPart } from './identity/recovery';
import { Sessions } from './identity/Sessions';
import { Tokens } from './identity/tokens';
import { Vault } from './identity/Vault';
import { placesPart } from './places';
import type { Tools } from './rest/call';
import { Records } from './rest/records';
import { Requests } from './rest/requests';
import { restPart } from './rest/restPart';
import { type CloudPart, serve } from './server';
import { readNamedSign } from './signs';
import { CardProcessor } from './simulator/CardProcessor';
import { cardPagePart } from './simulator/cardPage/cardPage';
import { PracticeBank } from './simulator/PracticeBank';
import { PracticeTaxOffice } from './simulator/PracticeTaxOffice';
import { paymentPages } from './simulator/paymentPage';
import { findPrinters, openPrinters } from './simulator/printers';
import { readerSalesPart } from './simulator/readerSales';
import { SimulatedTerminals } from './simulator/SimulatedTerminals';
import { simulatorPart } from './simulator/simulatorPart';
import { registerEquipment, SimulatedWash } from './simulator/washEquipment';
import { socketsPart } from './sockets/socketsPart';
import { openStore, type Store } from './store';
import { webPart } from './web';

/** How long a membership whose next period has begun may wait for its card to be charged. */
const CHARGING_MS = 5 * 60 * 1000;

interface CloudOptions {
  host: string;
  /**
   * Also decides the ports of the simulated printers and wash, unless the store is in memory.
   */
  port: number;
  /** Or `:memory:`, for tests. */
  dataDirectory: string;
  /**
   * Without it, no web part is added and the cloud serves its other parts alone.
   */
  webDirectory?: string;
  /**
   * In a new store it becomes the password of the demo sign-ins, and in an existing one it
   * replaces theirs at each start. If it is left out, a new store gets a random one, returned as
   * newPassword.
   */
  demoPassword?: string;
  /** Gives the shops of a new store a year of business. */
  hasPast?: boolean;
}

/** What the shares of the cloud work with, over one store. */
export function openTools(store: Store): Tools & { documents: Documents } {
  // The order follows the dependencies: records are made with the documents, tokens with the
  // vault, and the practice services with records and tokens.
  const documents = new Documents(store);
  const records = new Records(store, documents);
  noticeCopy(store, records);
  const vault = new Vault(store);
  const tokens = new Tokens(store, vault);
  // Held here once, so that the families and the simulator's pages work with the same terminals
  // and card processor rather than with copies.
  const practice = {
    bank: new PracticeBank(records),
    cards: new CardProcessor(records, tokens),
    terminals: new SimulatedTerminals(store),
  };
  return {
    practice,
    records,
    requests: new Requests(store, vault),
    files: new Files(store, records),
    documents,
    identity: new Identity(store, tokens),
    vault,
    sessions: new Sessions(records, tokens),
    pins: new Pins(store, records),
  };
}

/** Puts the shares of the local cloud together, with the demo shops in a new store. */
export async function startCloud({ host, port, dataDirectory, webDirectory, demoPassword, hasPast }: CloudOptions) {
  const store = openStore(dataDirectory);
  const tools = openTools(store);
  const { records, files, documents, identity, sessions } = tools;
  // First of all: it says what records look like, and keeps the indexes by which they are found.
  const rest = restPart(tools, families);
  // What nobody comes back to needs no lasting address, and may run beside many others.
  const lasting = dataDirectory === ':memory:' ? 0 : port;
  // Port 8443 gives printers at 23772 to 23774 and the wash at 30886 and 30887; zero gives free
  // ports. They must listen before the shops are opened, which are handed printers that have their
  // addresses.
  const printers = await openPrinters(lasting);
  const wash = new SimulatedWash();
  await wash.listen(lasting);

  // Nine bytes make twelve characters of base64url, without padding.
  const password = demoPassword ?? randomBytes(9).toString('base64url');
  // Must be asked before the shops are opened, as a store counts as new while it holds no
  // business. Later steps rely on this answer.
  const isNew = !records.list('businesses', 'system').length;
  if (isNew) await openShops(tools, shops, printers, { password, hasPast });
  // Comes at every start, not just the first, and before the sign-ins are listed, as those are
  // filtered by the users that exist.
  await ensureAdministrator(tools, password);
  // An older cloud may have been opened with fewer.
  const signIns = [...demoSignIns, administrator].filter(
    ({ email }) => records.list('users', 'system', { email }).length,
  );
  // Without a given password, the sign-ins of an existing store keep the ones they have.
  if (!isNew && demoPassword) for (const { email } of signIns) await identity.setPassword(email, demoPassword);
  // Follows the opening of the shops, so that printers registered earlier are pointed to the ports
  // that were really obtained this time.
  findPrinters(records, printers);
  registerEquipment(tools, wash, isNew);
  watchTickets(records);
  beginPlanned(records);

  const taxOffice = new PracticeTaxOffice(records);
  const fiscalPost = new FiscalPost(tools, taxOffice);
  fiscalPost.start();

  // Goes from the sign-in's id to the user and from there to the link with the business. An
  // unknown id, a missing link or one that is not active gives false.
  const isMember = (uid: string, businessId: number) =>
    records
      .list('users', 'system', { firebaseId: uid })
      .some(
        ({ id }) => records.list('business-users', `businesses/${businessId}`, { userId: id })[0]?.status === 'active',
      );

  const parts: CloudPart[] = [
    backendPart(store, documents, {
      identity,
      isMember,
      mayWriteTo: (uid, others) => mayWriteTo(records, uid, others),
    }),
    simulatorPart(tools.practice.terminals, printers, wash),
    socketsPart(randomBytes(16).toString('base64url')),
    filesPart(files, { authenticate: token => sessions.authenticate(token), readDrawing: readNamedSign }),
    outboxPart(records),
    cardPagePart(tools.practice.cards),
    ...paymentPages(tools),
    publishedCalendarsPart(records),
    shopPagePart(records),
    recoveryPart(identity),
    readerSalesPart(store, records, sessions),
    placesPart,
    floorPlansPart(tools),
    certificatePart(tools),
    rest,
  ];
  // Joins the list last, behind all the parts that answer for data.
  if (webDirectory) parts.push(webPart(webDirectory));
  const server = await serve(parts, { host, port });
  // Reads the list of businesses anew on each run, so that a shop opened since the start is
  // included.
  const seeToWhatIsDue = () => {
    chargeDueMembers(tools);
    invoiceEndedPeriods(tools);
    readDueCalendars(tools);
    for (const { id } of records.list('businesses', 'system')) holdReserved(records, `businesses/${id}`);
  };
  // The interval first fires after five minutes; what fell due while the cloud was off is seen to
  // now.
  seeToWhatIsDue();
  // The timer alone does not keep the process alive.
  const charging = setInterval(seeToWhatIsDue, CHARGING_MS).unref();
  let isClosing = false;
  // Given as a function, not as a value, so that work already under way sees the flag change when
  // the cloud closes.
  const prepared = prepareFigures(tools, () => isClosing);
  const places = records.list('businesses', 'system').map(({ id }) => `businesses/${id}` as const);
  // Looked up at each call, and takes the first business of the store. It has to be the one that
  // the first demo shop describes, because addYear joins the two.
  const cafe = () => `businesses/${records.list('businesses', 'system')[0].id}` as const;
  return {
    records,
    taxOffice,
    port: server.port,
    signIns,
    isClockLate: places.some(place => isClockLate(records, place)),
    /** Fills the café's catalog, for measurements. */
    addItems: (count: number) => createManyItems(records, cafe(), count),
    /** As many people who come there. */
    addCustomers: (count: number) => createManyCustomers(records, cafe(), count),
    /** And a year in which it sold so many times more than it does. */
    addYear: (times: number) => {
      const [cafeShop] = shops;
      // A copy with the sales multiplied: the shared description of the shop stays as it is, so
      // repeated calls do not build on each other.
      const year = { ...cafeShop.year, sales: cafeShop.year.sales * times };
      records.atomically(() => createYear(tools, cafe(), { ...cafeShop, year }));
    },
    /** Once the figures of all days that are over have been worked out. */
    prepared,
    newPassword: isNew && !demoPassword ? password : null,
    // New work is stopped first. The store closes last, after the server and the preparation of
    // figures have ended, because both may still use it until then. The caller should await the
    // promise before removing the data directory or opening it again.
    close: () => {
      fiscalPost.stop();
      clearInterval(charging);
      isClosing = true;
      return Promise.all([server.close(), prepared]).then(() => store.close());
    },
  };
}
