/*
 * Checks what the receipts' code hands out without any store: the address where a receipt can be
 * verified, and the XML of a credit note. The second test takes the path of real use, from
 * `linesFor`, which splits an amount by its tax, into `writeEcf`, which sums those lines up again.
 */
import { addressOfEcf, type Ecf, linesFor, writeEcf } from './ecf';

test('a receipt leads to where the tax office has published that it is verified', () => {
  const address = (encf: string, rnc: string, total: number, securityCode: string) =>
    addressOfEcf(
      {
        ...{ encf, total, day: '10-10-2020' },
        seller: { taxId: rnc, name: null },
        buyer: { taxId: '130000002', name: null },
      },
      { signedAt: '10-10-2020 09:00:00', securityCode, isPractice: true },
    );
  // The short address is for kind 32 below 250,000; at exactly that amount the long one applies,
  // and the code's `+`, `/` and `=` are escaped.
  expect([
    address('e310000000001', '130000001', 2.11, 'dcp79q'),
    address('e320000000064', '131880738', 6225.09, 'uabnyh'),
    address('e320000000064', '131880738', 250_000, 'a+/b=c').split('&').at(-1),
  ]).toEqual([
    'https://ecf.dgii.gov.do/testecf/consultatimbre?rncemisor=130000001&rnccomprador=130000002&encf=e310000000001&fechaemision=10-10-2020&montototal=2.11&fechafirma=10-10-2020%2009:00:00&codigoseguridad=dcp79q',
    'https://fc.dgii.gov.do/testecf/consultatimbrefc?rncemisor=131880738&encf=e320000000064&montototal=6225.09&codigoseguridad=uabnyh',
    'codigoseguridad=a%2B%2Fb%3Dc',
  ]);
});

// For 640 with 76.27 of tax, 563.73 is net; 76.27 / 18 % explains 423.72, so 140.01 was exempt.
test.each([
  ['taxed and exempt goods', { total: 640, tax: 76.27 }, ['423.72', undefined, '140.01', '76.27']],
  ['taxed goods', { total: 500, tax: 76.27 }, ['423.73', undefined, undefined, '76.27']],
  ['goods at the reduced rate', { total: 580, tax: 80 }, [undefined, '500.00', undefined, '80.00']],
  ['exempt goods', { total: 140, tax: 0 }, [undefined, undefined, '140.00', undefined]],
])('a credit note for %s says what the tax is of', (_, worth, amounts) => {
  const ecf = { encf: 'E340000000001', ...worth, lines: linesFor('Devolución', worth), seller: {} };
  const xml = writeEcf(ecf as Ecf, '01-02-2027 09:00:00');
  // Elements without content are left out, so a missing one reads as undefined.
  const read = (name: string) => new RegExp(`<${name}>(.*)</${name}>`).exec(xml)?.[1];
  expect(['MontoGravadoI1', 'MontoGravadoI2', 'MontoExento', 'TotalITBIS'].map(read)).toEqual(amounts);
  expect(xml.match(/<MontoItem>/g)).toHaveLength(amounts.slice(0, 3).filter(Boolean).length);
});
