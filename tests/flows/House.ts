import { type Browser, chromium } from 'playwright-core';
import { ConnectionUrl, type UrlKey } from '@/api/urls/ConnectionUrl';
import type { SeenCar, TunnelMood, WashEquipment } from '@/platform/simulator/wash/equipment';
import { insertGiftCard } from '../../cloud/families/orders/giftCards';
import { join } from '../../cloud/families/subscriptions/enrolment';
import type { OfficeMood } from '../../cloud/simulator/PracticeTaxOffice';
import { startCloud } from '../../cloud/startCloud';
import { findChromium } from '../../scripts/chromium.mjs';
import { buildWeb } from '../../scripts/web.mjs';
import { isBadDay, makeBusy, openSlowWay } from './badDay';
import { Device, SIZES, type Size } from './Device';

const PASSWORD = 'flows-and-pictures';
/** For each page, the browser would draw an address bar that nobody sees. Our list replaces Playwright's, which follows. */
const UNUSED =
  'WebUIOmniboxPopup,WebUIOmniboxAimPopup,AvoidUnnecessaryBeforeUnloadCheckSync,DestroyProfileOnBrowserClose,HttpsUpgrades,HttpsFirstBalancedModeAutoEnable,LensOverlay,MediaRouter,PaintHolding,SuppressFullscreenFromUnfocusedView,ThirdPartyStoragePartitioning,AvoidCorsURLLoaderRestartOnRedirect,TcpPortRandomizationWin,OptimizationHints,NetworkTimeServiceQuerying,AimEnabled,PreconnectToSearch';
/** Without these the browser looks for its maker's servers all day. */
const QUIET = ['--disable-background-networking', '--disable-component-update', '--disable-sync', '--no-first-run'];

export interface Visit {
  /** Who of the demo café's team is signed in, by first name or role; nobody if left out. */
  as?: string;
  on?: Size;
  look?: 'light' | 'dark';
  /** As a processor so many times slower would run it. */
  slow?: number;
  /** Fields of the simulated device's profile. */
  device?: object;
  /** Whose clocks it shows, where they are not those of the shop. */
  zone?: string;
}

/** A local cloud with a new demo café, and a browser to open devices in. */
export class House {
  /** Of everybody. */
  readonly password = PASSWORD;
  readonly devices: Device[] = [];

  private constructor(
    private readonly cloud: Awaited<ReturnType<typeof startCloud>>,
    private readonly browser: Browser,
    /** Where devices reach the cloud. */
    private readonly door: { port: number; close?: () => void },
  ) {}

  /**
   * With as many articles and customers more as a larger shop has, or a year of business behind it; as a `release`, the
   * way shops get it.
   */
  static async build({ articles = 0, customers = 0, hasPast = false, release = false } = {}) {
    const built = release ? buildWeb({ release }) : (process.env.WEB_DIR ?? buildWeb());
    const [webDirectory, executablePath] = await Promise.all([built, findChromium()]);
    const [cloud, browser] = await Promise.all([
      startCloud({
        host: '127.0.0.1',
        port: 0,
        dataDirectory: ':memory:',
        webDirectory,
        demoPassword: PASSWORD,
        hasPast,
      }),
      chromium.launch({ executablePath, args: [...QUIET, `--disable-features=${UNUSED}`] }),
    ]);
    if (articles) cloud.addItems(articles);
    if (customers) cloud.addCustomers(customers);
    return new House(cloud, browser, isBadDay ? await openSlowWay(cloud.port) : { port: cloud.port });
  }

  get origin() {
    return `http://localhost:${this.door.port}`;
  }

  /** What a team member signs in with, found by first name or role. */
  keysOf(member: string) {
    const found = this.cloud.signIns.find(({ firstName, role }) => firstName === member || role === member);
    if (!found) throw new Error(`Nobody in the café is called ${member}, by name or role.`);
    return { email: found.email, password: PASSWORD };
  }

  /** A device on which Tandrel was never opened. */
  async unpack({ on = 'phone', look = 'light', slow = 1, device, zone }: Visit = {}) {
    const context = await this.browser.newContext({
      viewport: SIZES[on],
      colorScheme: look,
      locale: 'en-US',
      timezoneId: zone,
    });
    context.setDefaultTimeout(60_000);
    if (isBadDay) await makeBusy(context);
    if (device)
      await context.addInitScript(profile => {
        localStorage['tandrel.device'] ??= profile;
      }, JSON.stringify(device));
    const unpacked = new Device(context, this.origin, slow);
    this.devices.push(unpacked);
    return unpacked;
  }

  /** A device with Tandrel open. */
  async open(visit?: Visit) {
    const device = await this.unpack(visit);
    await device.start();
    if (visit?.as) await device.signIn(this.keysOf(visit.as));
    return device;
  }

  /** Sets options of the business for which the application has no screen yet; devices read them when they start. */
  choose(options: object, business = 'Harbor Café') {
    const { records } = this.cloud;
    const [{ id: businessId }] = records.list('businesses', 'system', { name: business });
    const [row] = records.list('entity-options', null, { businessId });
    records.update(row, options);
  }

  /** Cards pay this fraction more than cash, which is asked of devices that start from now on; 0 ends it. */
  raiseForCards(rate: number) {
    const { records } = this.cloud;
    const owner = `businesses/${records.list('businesses', 'system')[0].id}` as const;
    const [setting] = records.list('cash-discount-settings', owner);
    records.update(setting ?? records.insert('cash-discount-settings', owner, {}), { rate });
    this.choose({ cashDiscount: rate > 0 });
  }

  /** As somebody in the back office does. */
  editItem(name: string, fields: object) {
    const { records } = this.cloud;
    records.update(records.list('items', null, { name })[0], fields);
  }

  /** An appointment that was made before, with one of the team and for one service; perhaps by a customer. */
  async book(firstName: string, item: string, reservationDate: Date, by = firstName) {
    const { records } = this.cloud;
    const [{ id: professionalUserId }] = records.list('users', 'system', { firstName });
    const [{ id: itemId, businessId }] = records.list('items', null, { name: item });
    const visit = { reference: 'visit', status: 'scheduled', professionalUserId, reservationDate };
    const services = [{ ...visit, serviceItems: [{ itemId, quantity: 1 }] }];
    const order = { businessId, behavior: 'appointment', services };
    return this.ask(by, 'POST', 'ORDER_CREATE', { userId: 'me' }, order);
  }

  /** An order that a colleague has placed at another till, with what was paid for it there. */
  async sell(firstName: string, item: string, ...payments: object[][]) {
    const [{ id: itemId, businessId }] = this.cloud.records.list('items', null, { name: item });
    const sale = { businessId, behavior: 'sale', products: [{ itemId, quantity: 1 }] };
    let order = await this.ask(firstName, 'POST', 'ORDER_CREATE', { userId: 'me' }, sale);
    for (const tenders of payments) {
      const address = { userId: 'me', orderId: order.id };
      order = await this.ask(firstName, 'POST', 'ORDER_SERVICE_CASH_PAYMENT_RECEIVE', address, { tenders });
    }
    return order;
  }

  /** What a customer has got before: a gift card of the café, and a membership of the car wash. */
  giveToCustomer(firstName: string) {
    const { records } = this.cloud;
    const [user] = records.list('users', 'system', { firstName });
    const shop = (name: string) => `businesses/${records.list('businesses', 'system', { name })[0].id}` as const;
    const known = { fullName: firstName, referenceUserId: user.id, createdAt: new Date().toISOString() };
    const [cafe, wash] = [shop('Harbor Café'), shop('Tidewater Car Wash')];
    const held = { customerId: records.insert('customers', cafe, known).id, userId: user.id };
    insertGiftCard(records, cafe, 50, 'usd', held);
    const [plan] = records.list('subscriptions', wash, { name: 'Wash Club' });
    const customer = records.insert('customers', wash, known);
    const car = { brand: 'Mazda', licensePlate: '4821 XK', customerId: customer.id };
    const details = [{ vehicleId: records.insert('customer-vehicles', wash, car).id }];
    join(records, wash, { plan, customer, details, nextPaymentAt: new Date(Date.now() + 30 * 86_400_000) });
  }

  /** Opens another business in which the team member named works too. */
  openBusiness(name: string, member: string) {
    const { records } = this.cloud;
    const business = records.insert('businesses', 'system', { ...records.list('businesses', 'system')[0], name });
    const user = records.list('users', 'system').find(({ firstName }) => firstName === member);
    const membership = { userId: user?.id, businessId: business.id, role: 'manager', status: 'active' };
    records.insert('business-users', `businesses/${business.id}`, membership);
  }

  /** The code that went to this e-mail or phone last, as the page of messages shows it. */
  async codeFor(receiver: string) {
    const page = await (await fetch(`http://127.0.0.1:${this.cloud.port}/messages`)).text();
    const message = page.split('<article>').find(one => one.includes(`<b>${receiver}</b>`));
    const code = /^\d{6}$/m.exec(message ?? '')?.[0];
    if (!code) throw new Error(`Nothing was sent to ${receiver}.`);
    return code;
  }

  /** Somebody new makes an account on this device, proves that the e-mail and the phone are hers, and says who she is. */
  async register(device: Device, { email, digits, name }: { email: string; digits: string; name: [string, string] }) {
    await device.context.grantPermissions(['geolocation']);
    await device.press('onboarding-welcome-start');
    await device.press('onboarding-which-professional');
    await this.signUp(device, { email, digits });
    await device.type('personal-information-firstName', name[0]);
    await device.type('personal-information-lastName', name[1]);
    await device.press('personal-information-save');
    await device.press('personal-address-later');
    await device.at('business-decision-join').waitFor();
  }

  /** From the page on which an account is made to the proof that e-mail and phone are hers. */
  async signUp(device: Device, { email, digits }: { email: string; digits: string }) {
    await device.type('login-email', email);
    await device.type('login-password', PASSWORD);
    await device.press('login-action');
    await device.at('email-verification-resend').waitFor();
    await device.page.keyboard.type(await this.codeFor(email));
    await device.press('phone-verification-phone-country');
    await device.type('phone-verification-phone-countries-input', 'spa');
    await device.press('phone-verification-phone-countries-es');
    await device.type('phone-verification-phone', digits);
    await device.press('phone-verification-consent');
    await device.press('phone-verification-continue');
    await device.at('phone-code-resend').waitFor();
    await device.page.keyboard.type(await this.codeFor(`+34 ${digits}`));
  }

  /** Asks the cloud itself, past the application, as the team member named. */
  async ask(name: string, method: string, key: UrlKey, values: Record<string, string | number> = {}, body?: object) {
    const { idToken } = await this.send('POST', 'backend/auth/sign-in', this.keysOf(name));
    const { token } = await this.send('POST', ConnectionUrl.AUTHORIZE, { token: idToken });
    const path = ConnectionUrl[key].replace(/:([A-Za-z]\w*)/g, (_, word) => encodeURIComponent(values[word] ?? ''));
    return this.send(method, path, body, token);
  }

  /** Her place in the team of the business in which she works. */
  async membershipOf(name: string): Promise<{ businessId: number; userId: number }> {
    return (await this.ask(name, 'GET', 'USER_BUSINESS_USERS', { userId: 'me' })).businessUsers[0];
  }

  /** The orders that she finds in her list, the newest first. */
  async ordersOf(name: string): Promise<Record<string, any>[]> {
    return (await this.ask(name, 'GET', 'ORDER_USER_LIST_RETRIEVE', { userId: 'me', query: '' })).orders;
  }

  private async send(method: string, path: string, body?: object, token?: string) {
    // By number: Node gives up on an address behind a name too soon for a busy machine.
    const response = await fetch(`http://127.0.0.1:${this.cloud.port}/${path}`, {
      method,
      headers: { 'content-type': 'application/json', ...(token ? { authorization: `Bearer ${token}` } : {}) },
      body: body && JSON.stringify(body),
    });
    const answer = await response.json();
    if (!response.ok) throw new Error(`${method} ${path}: ${response.status} ${JSON.stringify(answer)}`);
    return answer;
  }

  /** Changes how the tunnel of the demo car wash behaves, or what stands before its camera, and tells how they are. */
  async washEquipment(change?: { mood?: TunnelMood; car?: SeenCar | null }): Promise<WashEquipment> {
    const response = await fetch(`http://127.0.0.1:${this.cloud.port}/simulator/wash`, {
      method: change ? 'POST' : 'GET',
      headers: { 'content-type': 'application/json', 'x-tandrel-simulator': '1' },
      body: change && JSON.stringify(change),
    });
    return response.json();
  }

  /** Whether the practice tax office answers. */
  setTaxOffice(mood: OfficeMood) {
    this.cloud.taxOffice.mood = mood;
  }

  /** Takes all devices away. */
  async clear() {
    await Promise.all(this.devices.splice(0).map(device => device.close()));
  }

  async close() {
    await this.browser.close();
    this.door.close?.();
    await this.cloud.close();
  }
}
