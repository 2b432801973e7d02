/*
 * Carries one requested field with its wording in Spanish and English, and chooses between the two
 * only when the name or message is read. Both languages therefore travel with the record, also
 * into its serialized twin.
 */
import { usesSpanishContentNames } from '@/foundation/texts/Localization';
import { Model, type OneOf, twinOf } from '../Model';

export const ProcessorRequerimentType = {
  STRING: 'string',
  NUMBER: 'number',
  STRING_MULTILINE: 'string-multiline',
  /** An uploaded document. */
  RESOURCE: 'resource',
} as const;
export type ProcessorRequerimentType = OneOf<typeof ProcessorRequerimentType>;

export const ProcessorRequerimentStatus = { PENDING: 'pending', SUBMITTED: 'submitted', UNKNOWN: 'unknown' } as const;
export type ProcessorRequerimentStatus = OneOf<typeof ProcessorRequerimentStatus>;

/** One piece of information that a card processor still asks for before it accepts an account. */
export class PaymentRequeriment extends Model {
  /**
   * JSON turns a Date into text, so the field typed as Date is named here.
   */
  static override dates = ['createdAt'];
  id: number | null = null;
  userId: number | null = null;
  businessId: number | null = null;
  processorActivityId: number | null = null;
  paymentCollectorId: number | null = null;
  type: ProcessorRequerimentType | null = null;
  processorField: string | null = null;
  platformField: string | null = null;
  placeholderEs: string | null = null;
  placeholderEn: string | null = null;
  messageEs: string | null = null;
  messageEn: string | null = null;
  fieldValue: string | null = null;
  resourceId: number | null = null;
  status: ProcessorRequerimentStatus | null = null;
  createdAt: Date | null = null;

  getSerialized() {
    return new PaymentRequerimentSerialized(JSON.stringify(this));
  }

  /**
   * The language is asked for on each call, so the result must not be kept across a change of
   * language. Neither language stands in for the other: with placeholderEs null, a Spanish reader
   * gets null even if placeholderEn has text.
   */
  getName() {
    return usesSpanishContentNames() ? this.placeholderEs : this.placeholderEn;
  }

  getMessage() {
    return usesSpanishContentNames() ? this.messageEs : this.messageEn;
  }
}
export class PaymentRequerimentSerialized extends twinOf(() => PaymentRequeriment) {}
