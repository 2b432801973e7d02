import { Model } from '../Model';

/** The bank details shown to customers who pay by bank transfer. */
export class BankTransferInformation extends Model {
  id: number | null = null;
  userId: number | null = null;
  businessId: number | null = null;
  bankName: string | null = null;
  bankAccountNumber: string | null = null;
  bankAccountHolder: string | null = null;
  bankAdditionalField: string | null = null;
  createdAt: string | null = null;

  /** A plain record, unlike the twins of other models. */
  getSerialized() {
    const { id, userId, businessId, bankName, bankAccountNumber, bankAccountHolder, bankAdditionalField, createdAt } =
      this;
    return {
      id,
      userId,
      businessId,
      bankName,
      bankAccountNumber,
      bankAccountHolder,
      bankAdditionalField,
      createdAt,
    };
  }
}
