/*
 * Keeps the registered and public addresses, phone numbers, legal structure, receipt logo and
 * payout account of a business. `Business` holds it as `businessDetail`, and serializing the
 * business goes through this model down to its bank account.
 */
import { Model, type OneOf } from '../Model';
import { Address } from '../places/Address';
import type { Currency } from '../places/Currency';
import { PhoneNumber } from '../places/PhoneNumber';
import { BankAccount } from './BankAccount';

/**
 * These values are written with underscores, unlike the hyphenated ones of `UserTaxIdType`;
 * comparisons need the exact text.
 */
export const BusinessStructure = {
  SOLE_PROPIETORSHIP: 'sole_proprietorship',
  SINGLE_MEMBER_LLC: 'single_member_llc',
  MULTI_MEMBER_LLC: 'multi_member_llc',
  PRIVATE_PARTNERSHIP: 'private_partnership',
  PRIVATE_CORPORATION: 'private_corporation',
  UNINCORPORATED_ASSOCIATION: 'unincorporated_association',
  PUBLIC_PARTNERSHIP: 'public_partnership',
  PUBLIC_CORPORATION: 'public_corporation',
} as const;
export type BusinessStructure = OneOf<typeof BusinessStructure>;

/** The legal and contact details of a business. */
export class BusinessDetail extends Model {
  static override nested = {
    address: () => Address,
    commercialAddress: () => Address,
    phoneNumber: () => PhoneNumber,
    customerServicePhoneNumber: () => PhoneNumber,
    // Must stay listed: `BankAccount` strips the full account numbers in its own `toJSON`, and a
    // plain object in its place would carry them into the serialized business.
    bankAccount: () => BankAccount,
  };
  static override dates = ['createdAt'];

  /** Where it is registered: its country decides about taxes and money. */
  address: Address | null = null;
  /** Where customers find it, if that is somewhere else. */
  commercialAddress: Address | null = null;
  phoneNumber: PhoneNumber | null = null;
  customerServicePhoneNumber: PhoneNumber | null = null;
  id: number | null = null;
  businessId: number | null = null;
  structure: BusinessStructure | null = null;
  descriptor: string | null = null;
  url: string | null = null;
  taxId: string | null = null;
  partnerManaged: boolean | null = null;
  resourceUrl: string | null = null;
  /** The logo on receipts. */
  receiptResourceId: number | null = null;
  receiptResourceUrl: string | null = null;
  bankAccount: BankAccount | null = null;
  currency: Currency | null = null;
  createdAt: Date | null = null;

  getPublicAddress() {
    // One address is taken whole, never mixed field by field, and the result is null when neither
    // is set.
    return this.commercialAddress ?? this.address;
  }
}
