import { existsSync, mkdirSync } from 'node:fs';
import type { BrowserContext, Locator, Page } from 'playwright-core';

export const SIZES = {
  phone: { width: 390, height: 844 },
  tablet: { width: 1280, height: 800 },
  /** A payment terminal. */
  small: { width: 360, height: 640 },
};
export type Size = keyof typeof SIZES;
/** Nobody presses the same thing again sooner, and buttons take it for a slip. */
const FINGER_MS = 500;
/** Lists follow a typed text after 80 ms. */
const SETTLED_MS = 120;
/** What the cloud is asked; the application itself comes from the same server. */
export const CLOUD = /\/(v1|backend)\//;
type Role = Parameters<Page['getByRole']>[0];

/** A phone or tablet with Tandrel on it, in the hands of a person. */
export class Device {
  page!: Page;
  /** Errors that nobody caught: no flow may leave one. */
  readonly errors: string[] = [];
  private readonly pressedAt = new Map<string, number>();

  constructor(
    readonly context: BrowserContext,
    private readonly origin: string,
    /** How many times slower than this machine its processor is. */
    private readonly slowness: number,
  ) {}

  /** Opens the application, perhaps by a link; what was open before is gone. */
  async start(link = this.origin) {
    await this.page?.close();
    this.page = await this.context.newPage();
    this.page.on('pageerror', error => this.errors.push(error.stack ?? error.message));
    const session = await this.context.newCDPSession(this.page);
    await session.send('Emulation.setCPUThrottlingRate', { rate: this.slowness });
    await this.page.goto(link);
  }

  /** From the welcome screen to the first one after it. */
  async signIn({ email, password }: { email: string; password: string }) {
    await this.press('onboarding-welcome-login');
    await this.type('login-email', email);
    await this.type('login-password', password);
    await this.page.keyboard.press('Enter');
    await this.at(/^home(-customer-search)?$/).waitFor();
  }

  /** Finds a setting where people look for it, and presses it. */
  async openSetting(section: string, setting: string) {
    await this.press('tab-settings_professional');
    await this.press(`settings-section-${section}`);
    await this.press(`settings-${setting}`);
  }

  /** What can be seen of the elements with this test identifier; screens below the top one keep theirs. */
  at(id: string | RegExp): Locator {
    return this.page.getByTestId(id).filter({ visible: true });
  }

  role(role: Role, name: string | RegExp): Locator {
    return this.page.getByRole(role, { name }).filter({ visible: true });
  }

  /** As a finger does: never so soon again that the application takes it for a slip. */
  async press(id: string) {
    const rest = (this.pressedAt.get(id) ?? 0) + FINGER_MS - Date.now();
    if (rest > 0) await this.page.waitForTimeout(rest);
    await this.at(id).click();
    this.pressedAt.set(id, Date.now());
  }

  async type(id: string, text: string) {
    await this.at(id).fill(text);
  }

  /** Finds an item in a catalog and presses it. Nobody aims at a list that is about to change. */
  async pick(name: string, catalog = 'order-sale-search-completed') {
    await this.type(`${catalog}-search-input`, name);
    const first = this.at(new RegExp(`^${catalog}-item-\\d+$`)).first();
    const found = first.filter({ hasText: name }).getByText(name, { exact: true });
    await this.rest(found);
    await found.click();
  }

  /** Waits until it has stayed where it is for longer than a list takes to follow what is typed. */
  private async rest(one: Locator) {
    let before: number | undefined;
    let now = (await one.boundingBox())?.y;
    while (now !== before) {
      before = now;
      await this.page.waitForTimeout(SETTLED_MS);
      now = (await one.boundingBox())?.y;
    }
  }

  /** As a hardware scanner does: a key every few milliseconds, and Enter. It tells the times, so no busy machine does. */
  async scan(code: string) {
    const keys = await this.context.newCDPSession(this.page);
    const start = Date.now() / 1000;
    const events = [...code, 'Enter'].flatMap((key, at) => {
      const text = key === 'Enter' ? '\r' : key;
      const timestamp = start + at * 0.005;
      return [
        { type: 'keyDown', key, text, unmodifiedText: text, windowsVirtualKeyCode: text.charCodeAt(0), timestamp },
        { type: 'keyUp', key, windowsVirtualKeyCode: text.charCodeAt(0), timestamp: timestamp + 0.002 },
      ] as const;
    });
    await Promise.all(events.map(event => keys.send('Input.dispatchKeyEvent', event)));
    await keys.detach();
  }

  async sees(text: string | RegExp) {
    await this.page.getByText(text).filter({ visible: true }).first().waitFor();
  }

  /** Opens a screen by its route name, without the way there. */
  async show(screen: string, params?: object) {
    await this.page.waitForFunction(() => 'tandrel' in window);
    await this.page.evaluate(([name, given]) => (window as any).tandrel.open(name, given), [screen, params] as const);
  }

  async network(on: boolean) {
    await this.context.setOffline(!on);
  }

  /** Nothing that it asks the cloud arrives any more, though the application can still be opened. */
  async loseCloud() {
    await this.context.route(CLOUD, route => route.abort());
  }

  /** The cloud answers again, which the application finds out by itself. */
  async regainCloud() {
    await this.context.unroute(CLOUD);
  }

  /** The cloud answers again, and the browser says that there is a network. */
  async comeOnline() {
    await this.regainCloud();
    await this.page.evaluate(() => window.dispatchEvent(new Event('online')));
  }

  /** The cloud does what is written there next, and nobody here hears of it. */
  async loseAnswer(address: string | RegExp) {
    let isLost = false;
    await this.page.route(address, async route => {
      if (isLost || route.request().method() === 'GET') return route.continue();
      isLost = true;
      await route.fetch();
      await route.abort();
    });
  }

  /** The application ends without a chance to save anything, and is opened again. */
  async crash() {
    const session = await this.context.newCDPSession(this.page);
    const gone = this.page.waitForEvent('crash');
    session.send('Page.crash').catch(() => {}); // it never answers
    await gone;
    await this.start();
  }

  /** Saves what the screen shows and gives the picture's path. */
  async picture(name: string, folder = 'shots') {
    if (!existsSync(folder)) mkdirSync(folder, { recursive: true });
    const path = `${folder}/${name}.png`;
    await this.page.screenshot({ path });
    return path;
  }

  close() {
    return this.context.close();
  }
}
