/*
 * Builds a small chain of two sales and a cancellation, each holding the hash before it, and
 * compares the hashes and a receipt's address with fixed values.
 */
import { addressOfReceipt, hashOfCancellation, hashOfSale, momentInSpain } from './verifactu';

test('a chain has the fingerprints that the tax office has published, and its receipts the address', () => {
  const sale = { issuerTaxId: '89890001K', day: '01-01-2024', invoiceType: 'F1', tax: 12.35, total: 123.45 };
  // Madrid is one hour ahead in January, so 18:20:30Z is hashed as 19:20:30+01:00.
  const at = (seconds: number) => momentInSpain(new Date(`2024-01-01T18:20:${seconds}Z`));
  const first = hashOfSale({ ...sale, invoiceNumber: '12345678/G33', previousHash: null, generatedAt: at(30) });
  const second = hashOfSale({ ...sale, invoiceNumber: '12345679/G34', previousHash: first, generatedAt: at(35) });
  const end = { ...sale, invoiceNumber: '12345679/G34', previousHash: second, generatedAt: at(40) };
  expect([first, second, hashOfCancellation(end)]).toEqual([
    '3C464DAF61ACB827C65FDA19F352A4E3BDC2C640E9E9FC4CC058073F38F12F60',
    'F7B94CFD8924EDFF273501B01EE5153E4CE8F259766F88CF6ACB8935802A2B97',
    '177547C0D57AC74748561D054A9CEC14B4C4EA23D1BEFD6F2E69E3A388F90C68',
  ]);
  // The ampersand must become %26, or it would end the number early; 241.4 gets no trailing zero.
  expect(addressOfReceipt({ ...sale, invoiceNumber: '12345678&G33', total: 241.4 }, true)).toBe(
    'https://prewww2.aeat.es/wlpl/TIKE-CONT/ValidarQR?nif=89890001K&numserie=12345678%26G33&fecha=01-01-2024&importe=241.4',
  );
});
