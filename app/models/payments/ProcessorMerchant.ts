/*
 * Models an account at a card processor, with its options and terminals nested as lists of models.
 * The processor names defined here are also what stored payment methods use to record where they
 * are registered.
 */
import { Model, type OneOf, twinOf } from '../Model';
import { ProcessorTerminal } from './ProcessorTerminal';

/**
 * Constant and type share one name, so a single import serves as both, as the payment method does
 * when it compares with GODADDY and types its entries.
 */
export const ProcessorProvider = {
  STRIPE: 'stripe',
  AZUL: 'azul',
  TSYS: 'tsys',
  CARDNET: 'cardnet',
  PEMBERLO: 'pemberlo',
  KORVALIN: 'korvalin',
  MASTERCARD: 'mastercard',
  MAGENSA: 'magensa',
  GODADDY: 'godaddy',
} as const;
export type ProcessorProvider = OneOf<typeof ProcessorProvider>;

export const ProcessorMerchantOptionReference = {
  PRIVATE_KEY: 'private-key',
  CLIENT_CERTIFICATE: 'client-certificate',
  USER: 'username',
  PASSWORD: 'password',
  VITAL_NUMBER: 'vital-number',
  MULTIPASS_USER_ID: 'multipass-user-id',
  DEVICE_ID: 'device-id',
} as const;
export type ProcessorMerchantOptionReference = OneOf<typeof ProcessorMerchantOptionReference>;

/** An account at a card processor. Its options are credentials: never show or log them. */
export class ProcessorMerchant extends Model {
  /**
   * The classes are given as functions because ProcessorMerchantOption is declared further down:
   * naming it directly would throw while this class is being defined.
   */
  static override nested = {
    processorMerchantOptions: () => ProcessorMerchantOption,
    processorTerminals: () => ProcessorTerminal,
  };
  static override dates = ['createdAt'];
  id: number | null = null;
  userId: number | null = null;
  businessId: number | null = null;
  processor: ProcessorProvider | null = null;
  /** The processor's identifier of the account. */
  mid: string | null = null;
  description: string | null = null;
  processorMerchantOptions: ProcessorMerchantOption[] | null = null;
  processorTerminals: ProcessorTerminal[] | null = null;
  partnerPath: string | null = null;
  createdAt: Date | null = null;

  getSerialized() {
    return new ProcessorMerchantSerialized(JSON.stringify(this));
  }
}
export class ProcessorMerchantSerialized extends twinOf(() => ProcessorMerchant) {}

/**
 * One setting of an account, told apart by its reference; the value is text whatever the reference
 * is.
 */
export class ProcessorMerchantOption extends Model {
  static override dates = ['updatedAt'];
  reference: ProcessorMerchantOptionReference | null = null;
  value: string | null = null;
  encrypted: boolean | null = null;
  updatedAt: Date | null = null;
}
