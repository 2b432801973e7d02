import { within } from '@/foundation/attempts';
import { error } from '@/foundation/logs/errors';
import { type ProcessorTerminal, TerminalType } from '@/models/payments/ProcessorTerminal';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { log, loggable } from '../log';
import { TerminalFailure } from './TerminalFailure';
import type { TerminalLine } from './terminalLine';

/** The card terminal inside the device; the value is what its service is started with. */
export const IntegratedPaymentType = {
  SUNMI: 'sunmi', // assumed
  SUNMI_SUNBAY: 'sunmi_sunbay',
  BRISOLT: 'brisolt', // assumed
  ZENTROVA: 'zentrova', // assumed
  POYNT: 'poynt', // assumed
} as const;
export type IntegratedPaymentType = (typeof IntegratedPaymentType)[keyof typeof IntegratedPaymentType];

interface IntegratedPayment {
  type: IntegratedPaymentType | null;
  terminal: ProcessorTerminal | null;
}

const READY_WAIT_MS = 25_000;
const TOKEN_WAIT_MS = 10_000;
type TokenAnswer = { accessToken?: string; resultMessage?: string } | null;
const app = () => ApplicationManager.getInstance();

/** Starts the terminal's own service, without which it does nothing. */
export class TerminalService {
  /** What it was started with; null before. */
  private started: string | null = null;
  private isInitialized = false;
  private waiting: ((isReady: boolean) => void)[] = [];

  constructor(
    private readonly line: TerminalLine,
    private readonly onReady: () => void,
  ) {}

  isTerminalInitialized = () => this.isInitialized;
  isPaymentTerminalServiceStarted = () => this.started !== null;

  hasIntegratedPayment = async () => (await this.getIntegratedPaymentType()).type !== null;

  getIntegratedPaymentType = async (): Promise<IntegratedPayment> => {
    const { SUNMI, SUNMI_SUNBAY, BRISOLT, ZENTROVA, POYNT } = IntegratedPaymentType;
    if (app().isSunmiDevice()) {
      const terminal = await app().getBindedTerminal();
      return { type: terminal?.type === TerminalType.SUNMI_SUNBAY ? SUNMI_SUNBAY : SUNMI, terminal };
    }
    // Both partners sell the same hardware.
    if (app().isBrisoltS1F2Device() || app().isPemberloS1F2Device()) return { type: BRISOLT, terminal: null };
    if (app().isZentrovaDevice()) return { type: ZENTROVA, terminal: null };
    if (app().isGodaddyDevice()) return { type: POYNT, terminal: await app().getBindedTerminal() };
    return { type: null, terminal: null };
  };

  /** Anew once the business has another terminal for this device; while nobody is signed in, none is known. */
  ensurePaymentTerminalServiceStarted = async () => {
    const { type, terminal } = await this.getIntegratedPaymentType();
    if (!type) return;
    const options = this.optionsOf(type, terminal);
    const wanted = `${type} ${options}`;
    if (this.started === wanted || (this.started && !terminal)) return;
    this.release();
    this.started = wanted;
    try {
      this.line.module().initializeService(type, options, this.confirm);
    } catch (failure) {
      this.release();
      throw failure;
    }
  };

  private optionsOf(type: IntegratedPaymentType, terminal: ProcessorTerminal | null) {
    if (type !== IntegratedPaymentType.SUNMI_SUNBAY) return null;
    const merchantId = terminal && app().getProcessorMerchantMid(terminal);
    return JSON.stringify(merchantId ? { merchantId } : {});
  }

  /** Whatever the service answers, it runs. */
  private confirm = (answer: object | null) => {
    if (!this.started) return;
    log('PaymentModule initializeService', loggable(answer));
    this.isInitialized = true;
    for (const tell of this.waiting.splice(0)) tell(true);
    this.onReady();
  };

  /** Resolves with whether the terminal can be used, at the latest when the time is over. */
  ensurePaymentTerminalReady = async (timeout = READY_WAIT_MS): Promise<boolean> => {
    await this.ensurePaymentTerminalServiceStarted().catch(failure =>
      error('PaymentManager/ensurePaymentTerminalReady', failure),
    );
    if (this.isInitialized) return true;
    return new Promise(resolve => {
      const tell = (isReady: boolean) => {
        clearTimeout(timer);
        resolve(isReady);
      };
      const timer = setTimeout(() => {
        this.waiting = this.waiting.filter(one => one !== tell);
        log('PaymentManager/ensurePaymentTerminalReady timeout', { timeoutMs: timeout });
        resolve(this.isInitialized);
      }, timeout);
      this.waiting.push(tell);
    });
  };

  /** For processors that want proof of the terminal with a refund. Never log it. */
  getAccessToken = async (): Promise<string> => {
    const module = this.line.module();
    const answer = await within(
      'PaymentManager/getAccessToken',
      TOKEN_WAIT_MS,
      () => new Promise<TokenAnswer>(done => (module.getAccessToken ? module.getAccessToken(done) : done(null))),
    );
    const token = typeof answer?.accessToken === 'string' ? answer.accessToken.trim() : '';
    if (!token) throw new TerminalFailure(answer?.resultMessage ?? 'access token is not available');
    return token;
  };

  release() {
    this.started = null;
    this.isInitialized = false;
  }
}
