/**
 * Masks log data by the names of its keys, walking lists and records into a new copy and leaving
 * the original as it was. A value under a key not listed here passes unchanged unless it holds
 * listed keys itself.
 */
const MASKED_KEYS = new Set([
  'password',
  'confirmPassword',
  'phoneNumber',
  'email',
  'accountNumber',
  'routingNumber',
  'transitNumber',
  'institutionNumber',
  'dateOfBirth',
  'dob',
  'taxId',
  'tin',
  'first6',
  'last4',
  'middle',
  'cardNumber',
  'cardNum',
  'creditCardNumber',
  'cvv',
  'cvc',
  'cvc2',
  'securityCode',
  'ssn',
  'socialSecurityNumber',
  'pin',
  'pinCode',
  'otp',
  'token',
  'accessToken',
  'refreshToken',
  'customToken',
  'secret',
  'expirationMonth',
  'expirationYear',
  'expMonth',
  'expYear',
  'driverLicenseNumber',
  'nationalId',
  'passportNumber',
  'biometricData',
  'processorMerchantOptions',
  'bankAccount',
  'iban',
  'bic',
  'swiftCode',
  'securityQuestion',
  'securityAnswer',
  // What terminals, readers and sign-in providers add.
  'Authorization',
  'idToken',
  'payload',
  'arqc',
  'signatureBase64',
  'maskedPan',
  'maskedCardNumber',
  'bankAccountNumber',
  'bankAccountHolder',
  'bin',
  'cardName',
  'paymentMethod',
  // Whom a new customer resembles.
  'existingCustomer',
  'existingCustomerName',
  // Who is still being served.
  'customerName',
  'cardHolderName',
]);

/** A copy whose sensitive entries read "****", at any depth. Keys are compared exactly. */
export const sanitizeSensitiveData = <Value>(value: Value): Value => {
  const masked = (part: unknown): unknown => {
    if (Array.isArray(part)) return part.map(masked);
    // A Date has no entries of its own and would come out as an empty record, so it is passed on.
    if (typeof part !== 'object' || part === null || part instanceof Date) return part;
    // A listed key loses its whole value, whatever its type: { payload: { a: 1 } } becomes {
    // payload: "****" }.
    return Object.fromEntries(
      Object.entries(part).map(([key, entry]) => [key, MASKED_KEYS.has(key) ? '****' : masked(entry)]),
    );
  };
  // The cast hides that a masked number or record is a text now.
  return masked(value) as Value;
};
