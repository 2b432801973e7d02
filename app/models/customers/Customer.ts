import type { TaxReceiptType } from '../fiscal/values';
import { Model, type OneOf, twinOf } from '../Model';
import { PhoneNumber } from '../places/PhoneNumber';

export const CustomerType = {
  PERSON: 'person', // assumed
  BUSINESS: 'business', // assumed
} as const;
export type CustomerType = OneOf<typeof CustomerType>;

export const CustomerOwnerType = {
  PROFESSIONAL: 'professional', // assumed
  CUSTOMER: 'customer', // assumed
} as const;
export type CustomerOwnerType = OneOf<typeof CustomerOwnerType>;

const readFlag = (value: unknown) => (value === null ? null : value === true || value === 1);

const readPhoneNumber = (text: unknown) => {
  if (typeof text !== 'string' || !text.trim()) return null;
  try {
    return new PhoneNumber().deserialize(JSON.parse(text));
  } catch {
    return null;
  }
};

export class Customer extends Model {
  static override nested = { phoneNumber: () => PhoneNumber };
  static override dates = ['createdAt'];
  static override wholeDays = ['dateOfBirth'];
  /** Null until a customer created on this device has reached the server. */
  id: number | null = null;
  /** The row in this device's customers table. */
  localId: string | null = null;
  ownerUserId: number | null = null;
  ownerBusinessId: number | null = null;
  ownerType: CustomerOwnerType | null = null;
  type: CustomerType | null = null;
  fullName: string | null = null;
  email: string | null = null;
  phoneNumberId: number | null = null;
  phoneNumber: PhoneNumber | null = null;
  resourceId: number | null = null;
  taxId: string | null = null;
  taxReceiptType: TaxReceiptType | null = null;
  dateOfBirth: Date | null = null;
  /** The general customer of sales that name nobody. */
  default: boolean | null = null;
  notes: string | null = null;
  disableLoyalty: boolean | null = null;
  creditProfileId: number | null = null;
  catalogMenuId: number | null = null;
  contact: string | null = null;
  sellerUserId: number | null = null;
  /** Of her vehicles, so that she is found by them. */
  licensePlates: string[] | null = null; // assumed
  /** Of the request that added her, by which its device recognises her. */
  creationKey: string | null = null; // assumed
  /** The account of this system that belongs to the same person. */
  referenceUserId: number | null = null;
  createdAt: Date | null = null;
  updatedAt: string | null = null;

  /** Also reads a row of the device's customers table, which keeps the phone number as text. */
  override deserialize(source?: object | null): this {
    super.deserialize(source);
    if (source && 'phoneNumberText' in source && !('phoneNumber' in source))
      this.phoneNumber = readPhoneNumber(source.phoneNumberText);
    return this;
  }

  protected override normalize() {
    this.default = readFlag(this.default);
    this.disableLoyalty = readFlag(this.disableLoyalty);
  }

  getSerialized() {
    return new CustomerSerialized(JSON.stringify(this));
  }

  getFullName() {
    return this.fullName ?? '';
  }

  /** The address of the picture that `resourceId` names, when the server sends it along. */
  getImage() {
    return (this.undeclared('resourceUrl') as string | null | undefined) || null;
  }
}
export class CustomerSerialized extends twinOf(() => Customer) {}
