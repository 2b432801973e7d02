import { existsSync, mkdirSync } from 'node:fs';
import type { BrowserContext, Locator, Page } from 'playwright-core';

export const SIZES = { phone: { width: 390, height: 844 }, tablet: { width: 1280, height: 800 } };
export type Size = keyof typeof SIZES;
type Role = Parameters<Page['getByRole']>[0];

/** A phone or tablet with Tandrel on it, in the hands of a person. */
export class Device {
  page!: Page;
  /** Errors that nobody caught: no flow may leave one. */
  readonly errors: string[] = [];

  constructor(
    private readonly context: BrowserContext,
    private readonly origin: string,
  ) {}

  async start(path = '/') {
    this.page = await this.context.newPage();
    this.page.on('pageerror', error => this.errors.push(error.stack ?? error.message));
    await this.page.goto(this.origin + path);
  }

  /** What can be seen of the elements with this test identifier; screens below the top one keep theirs. */
  at(id: string): Locator {
    return this.page.getByTestId(id).filter({ visible: true });
  }

  role(role: Role, name: string | RegExp): Locator {
    return this.page.getByRole(role, { name }).filter({ visible: true });
  }

  async press(id: string) {
    await this.at(id).click();
  }

  async type(id: string, text: string) {
    await this.at(id).fill(text);
  }

  async sees(text: string | RegExp) {
    await this.page.getByText(text).filter({ visible: true }).first().waitFor();
  }

  /** Opens a screen by its route name, without the way there. */
  async show(screen: string, params?: object) {
    await this.page.evaluate(([name, given]) => (window as any).tandrel.open(name, given), [screen, params] as const);
  }

  /** A processor so many times slower, as in cheap tablets. */
  async slow(times: number) {
    const session = await this.context.newCDPSession(this.page);
    await session.send('Emulation.setCPUThrottlingRate', { rate: times });
  }

  async network(on: boolean) {
    await this.context.setOffline(!on);
  }

  /** The application ends without a chance to save anything, and is opened again. */
  async crash() {
    const crashed = this.page;
    const session = await this.context.newCDPSession(crashed);
    const gone = crashed.waitForEvent('crash');
    session.send('Page.crash').catch(() => {}); // it never answers
    await gone;
    await crashed.close();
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
