import { Model, type OneOf, twinOf } from '../Model';

export const TerminalType = {
  AZUL_STANDALONE: 'azul-standalone',
  SUNMI_P3_MIX: 'sunmi-p3-mix',
  SUNMI_SUNBAY: 'sunmi-sunbay',
  ZENTROVA_CARDNET_CASTLE: 'zentrova-cardnet-castles',
  ZENTROVA_PEMBERLO_X800: 'zentrova-pemberlo-x800',
  ZENTROVA_PEMBERLO_S1F2: 'zentrova-pemberlo-s1f2',
  ZENTROVA_BRISOLT_S1F2: 'zentrova-brisolt-s1f2',
  ZENTROVA_KORVALIN_INGENICO: 'zentrova-korvalin-ingenico',
  STRIPE_TAP_TO_PAY: 'stripe-tap-to-pay',
  MASTERCARD_TAP_TO_PAY: 'mastercard-tap-to-pay',
  MAGTEK_DYNAFLEX: 'magtek-dynaflex',
  MAGTEK_DYNAPROX: 'magtek-dynaprox',
  MAGTEK_TAP_TO_PAY: 'magtek-tap-to-pay',
  /** No hardware: the card is not present. */
  ONLINE: 'online',
  GODADDY: 'godaddy',
} as const;
export type TerminalType = OneOf<typeof TerminalType>;

/** Hardware beside the device that runs the application. */
export const REMOTE_TERMINAL_TYPES: readonly (TerminalType | null)[] = [
  TerminalType.AZUL_STANDALONE,
  TerminalType.MASTERCARD_TAP_TO_PAY,
  TerminalType.MAGTEK_DYNAFLEX,
  TerminalType.MAGTEK_DYNAPROX,
];

/** Terminals that run the application themselves. */
export const ON_DEVICE_TERMINAL_TYPES: readonly (TerminalType | null)[] = [
  TerminalType.SUNMI_P3_MIX,
  TerminalType.SUNMI_SUNBAY,
  TerminalType.ZENTROVA_CARDNET_CASTLE,
  TerminalType.ZENTROVA_PEMBERLO_X800,
  TerminalType.ZENTROVA_PEMBERLO_S1F2,
  TerminalType.ZENTROVA_BRISOLT_S1F2,
  TerminalType.ZENTROVA_KORVALIN_INGENICO,
  TerminalType.GODADDY,
];

export const BatchType = {
  /** A person closes the batch. */
  MANUAL: 'manual',
  /** The batch closes by itself at `batchHour`. */
  AUTOMATIC: 'automatic',
} as const;
export type BatchType = OneOf<typeof BatchType>;

export const BatchMode = {
  /** The terminal keeps no batches. */
  NONE: 'none',
  /** The server keeps batches on the terminal's behalf. */
  EMULATED: 'emulated',
  /** The terminal keeps its own. */
  NORMAL: 'normal',
} as const;
export type BatchMode = OneOf<typeof BatchMode>;

/** Where card payments are authorised. */
export const TerminalProcessingStrategy = { DEFAULT: 'default', HOST: 'host', TERMINAL: 'terminal' } as const;
export type TerminalProcessingStrategy = OneOf<typeof TerminalProcessingStrategy>;

export class ProcessorTerminal extends Model {
  id: number | null = null;
  merchantId: number | null = null;
  /** The unique id of the phone or tablet that the terminal is bound to. */
  reference: string | null = null;
  type: TerminalType | null = null;
  name: string | null = null;
  /** Of a terminal that itself runs the application. */
  serialNumber: string | null = null;
  /** The processor's identifier of the terminal. */
  tid: string | null = null;
  model: string | null = null;
  partNumber: string | null = null;
  partnerPath: string | null = null;
  forceProfessionalUsage: boolean | null = null;
  locationId: number | string | null = null;
  batchType: BatchType | null = null;
  batchMode: BatchMode | null = null;
  /** Local time of the automatic close as "HH:mm"; any other text means none. */
  batchHour: string | null = null;
  castMessage: string | null = null;
  processingStrategy: TerminalProcessingStrategy | null = null;
  createdAt: string | null = null;

  /** What a credit card costs more is added on the terminal, and told with its answer. */
  addsSurcharge() {
    return this.type === TerminalType.GODADDY;
  }

  getSerialized() {
    return new ProcessorTerminalSerialized(JSON.stringify(this));
  }

  isEmpty() {
    return this.id === null || this.type === null;
  }
}
export class ProcessorTerminalSerialized extends twinOf(() => ProcessorTerminal) {}
