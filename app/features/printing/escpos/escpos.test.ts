/*
 * Pins down the exact output of text layout, QR codes, pictures and the two ways of reading a
 * document back. Expected values are full strings or single bytes, so a shift of one column or one
 * dot fails. Most cases need no setup, but the language is shared state, and the spelling test
 * sets it back to English at its end.
 */
import { TextDecoder } from 'node:util';
import { formatAmount } from '@/foundation/format/money';
import { texts } from '@/foundation/texts/Localization';
import { bytes, fromUtf8, join, toHex, toUtf8 } from './bytes';
import { PrinterCommand } from './commands';
import { bufferToString } from './dryRun';
import { buildLegibly, inPrintLanguage, toPaper } from './paperText';
import { buildQrCodeAsRasterBuffer, buildQrCodeBuffer, fiscalQrModuleDots } from './qr';
import { centerGsV0Raster, drawRaster, readRaster } from './raster';
import { convertEscPosToJson } from './rows';
import {
  drawBatchThreeColumnLine,
  drawBatchThreeColumnLine2,
  drawCenteredLine,
  drawColumnText,
  drawHangingText,
  drawText,
  drawTextExtended,
} from './text';

const { INIT, TEXT_MODE_SINGLE_BYTE, ALIGN, BOLD, LINE_FEED, OPEN_DRAWER, CUT } = PrinterCommand;

// `fromUtf8` creates a global `TextDecoder`, so Node's own is put there before any test runs.
beforeAll(() => Object.assign(globalThis, { TextDecoder }));

/**
 * Every line is expected to end in a line feed, so the split leaves an empty last piece, which is
 * cut off.
 */
const lines = (buffers: Uint8Array[]) => buffers.map(fromUtf8).join('').split('\n').slice(0, -1);

describe('text', () => {
  // One blank always parts label and amount. On 10 columns $3.50 takes 5, leaving 4 for the label:
  // "Latt". An amount longer than the paper loses its front and keeps its last 9 characters. The
  // euro sign is spelled out before measuring, so "12,50 EUR" takes 9 of 24 and the label gets 14.
  test.each([
    ['Latte', '$3.50', 24, 'Latte              $3.50'],
    ['Latte', '$3.50', 32, 'Latte                      $3.50'],
    ['Latte', '$3.50', 48, 'Latte                                      $3.50'],
    ['Latte', '$3.50', 10, 'Latt $3.50'],
    ['Latte', '123456789012', 10, ' 456789012'],
    ['Café con leche de almendra', '12,50 €', 24, 'Cafe con leche 12,50 EUR'],
    [' Piña colada', formatAmount('eur', 1234.5), 32, 'Pina colada         1.234,50 EUR'],
  ])('the amount ends at the edge and the label gives way: %s %s on %i', (left, right, width, line) => {
    expect(fromUtf8(drawColumnText(left, right, width))).toBe(line);
  });

  // "now or never" has exactly 12 characters and still fits, so the limit is inclusive. Centred,
  // "much" gets 4 blanks on both sides.
  test('words wrap, one too long stays whole, and blanks make no line', () => {
    expect(lines(drawTextExtended('to https://tandrel.example/x now or never', 12))).toEqual([
      'to',
      'https://tandrel.example/x',
      'now or never',
    ]);
    expect(lines(drawTextExtended('Thank you so much', 12, 'center'))).toEqual(['Thank you so', '    much    ']);
    expect(drawTextExtended('  \n ', 12)).toEqual([]);
  });

  // The second row starts with 3 blanks, the length of "12 ". The other text fills all 18 columns
  // and keeps its double blank.
  test('what is too long goes on below itself, clear of its quantity', () => {
    expect(lines(drawHangingText('12 ', 'Toast with poached eggs', 16))).toEqual(['12 Toast with', '   poached eggs']);
    expect(lines(drawHangingText('12 ', 'Toast  with egg', 18))).toEqual(['12 Toast  with egg']);
  });

  // There is no line feed between the rows: the first is padded to 16 columns, so the paper wraps
  // by itself. "Kitchen" leaves 9 columns free and gets 4 of them in front.
  test('a long name is centred over two lines', () => {
    expect(fromUtf8(drawCenteredLine('Harbor Coffee & Kitchen', 16))).toBe('Harbor Coffee & ' + '    Kitchen');
  });

  // On 24 columns the amount moves to a second row, and both rows are padded to full width. The
  // second variant stays on one row and shortens the label.
  test('reports show whole amounts on any paper', () => {
    expect(fromUtf8(drawBatchThreeColumnLine('Transactions', '12', '$1,234.56', 32))).toBe(
      'Transactions  12       $1,234.56',
    );
    expect(fromUtf8(drawBatchThreeColumnLine('Sales', '12', '$1,234.56', 24))).toBe(
      `${'Sales         12'.padEnd(24)}${'$1,234.56'.padStart(24)}`,
    );
    expect(fromUtf8(drawBatchThreeColumnLine2('Total', '5', '$40.00', 24))).toBe('Tota         5    $40.00');
  });

  // `inPrintLanguage` must change the language only while its callback runs, so the till is still
  // Chinese right after it.
  test('Chinese names are spelled, and a Chinese till has English labels', async () => {
    const build = async () => [drawText('2 宫保鸡丁'), drawText('Ñandú – 2×1 ½ «é»')];
    expect((await buildLegibly(build)).map(fromUtf8)).toEqual(['2 GongBaoJiDing', 'Nandu - 2x1 1/2 "e"']);
    texts.setLanguage('zh');
    expect(inPrintLanguage(() => toPaper(texts.word_total))).toBe('Total');
    expect(texts.getLanguage()).toBe('zh');
    texts.setLanguage('en');
  });
});

describe('QR codes', () => {
  test('the printer draws them, larger and safer beyond 100 bytes', () => {
    // The fourth command carries the length 6: three bytes of its own and three for "ABC".
    expect(toHex(buildQrCodeBuffer('ABC'))).toBe(
      '1d286b040031413200' + '1d286b0300314308' + '1d286b0300314531' + '1d286b0600315030414243' + '1d286b0300315130',
    );
    const sizes = (length: number, fiscal?: boolean) => {
      const code = buildQrCodeBuffer('x'.repeat(length), fiscal);
      // The first command is 9 bytes long and the next two 8 each, so 16 and 24 are the last bytes
      // of the second and the third: size and error correction.
      return [code[16], code[24]];
    };
    expect([sizes(100), sizes(101), sizes(101, true)]).toEqual([
      [8, 0x31],
      [10, 0x32],
      [7, 0x31],
    ]);
    expect(['x'.repeat(14), 'é'.repeat(30), 'x'.repeat(451)].map(fiscalQrModuleDots)).toEqual([15, 9, 3]);
  });

  test('or they go as a picture, with a quiet margin', () => {
    const { buffer, contentDotWidth } = buildQrCodeAsRasterBuffer('ABC');
    // The picture is 150 dots wide, which needs 19 bytes a row as 18 hold only 144. Width and
    // height follow in the header, low byte first.
    expect([contentDotWidth, ...buffer.subarray(0, 8)]).toEqual([150, 29, 118, 48, 0, 19, 0, 150, 0]);
    const { isBlack } = readRaster(buffer)!;
    // The margin is 12 dots and a module 6, so black runs from 12 to 137. Dot 18 lies in the white
    // ring of the corner mark and dot 24 in its black centre.
    expect([
      isBlack(11, 12),
      isBlack(12, 12),
      isBlack(18, 18),
      isBlack(24, 24),
      isBlack(137, 12),
      isBlack(138, 12),
    ]).toEqual([false, true, false, true, true, false]);
  });

  // The free space of 376 dots gives 188 on the left, rounded up to 24 whole bytes. With the
  // picture's one byte a row has 25, after 8 header bytes makes 33, and the black byte sits at 32.
  // A picture as wide as the paper stays at 8 + 48 = 56.
  test('pictures move to the middle of the paper', () => {
    const { buffer } = drawRaster(8, 1, () => true);
    const moved = centerGsV0Raster(buffer, 384, 8);
    expect([moved[4], moved.length, moved.findIndex((byte, at) => at > 7 && byte === 255)]).toEqual([25, 33, 32]);
    expect(centerGsV0Raster(drawRaster(384, 1, () => true).buffer, 384)).toHaveLength(56);
  });
});

describe('reading documents back', () => {
  test('as lines for people', () => {
    const document = [
      INIT,
      TEXT_MODE_SINGLE_BYTE,
      BOLD.ENABLE,
      toUtf8('A'),
      LINE_FEED,
      BOLD.DISABLE,
      LINE_FEED,
      OPEN_DRAWER,
      CUT.FULL,
    ];
    // The single-byte command leaves no trace, and the feed after bold ends gives an empty line
    // because no text was waiting.
    expect(bufferToString(document)).toEqual([
      '[INIT]',
      '[BOLD: ON]',
      '**A**',
      '[BOLD: OFF]',
      '',
      '[OPEN_DRAWER]',
      '[CUT: FULL]',
    ]);
  });

  test('as rows for built-in printers, without the rubbish of commands they do not know', () => {
    const text = (value: string, align: string) => ({
      type: 'TEXT',
      text: value,
      align,
      fontSize: 24,
      isBold: false,
      isUnderline: false,
      isInverse: false,
    });
    // The line feed becomes a row of its own, and the alignment goes into the text row.
    expect(convertEscPosToJson(bytes(0x1b, 0x40, 0x1c, 0x2e, 0x1b, 0x61, 1, 0x48, 0x69, 10)).rows).toEqual([
      text('Hi', 'CENTER'),
      { type: 'BR' },
    ]);
    const { rows } = convertEscPosToJson(
      join([
        INIT,
        OPEN_DRAWER,
        drawRaster(8, 2, x => x < 4).buffer,
        ALIGN.RIGHT,
        buildQrCodeBuffer('ABC'),
        toUtf8('Bye'),
        CUT.FULL,
      ]),
    );
    // The drawer pulse and the cut yield no rows, and none of their bytes may leak into the text.
    // The QR code arrives as a picture, like the raster.
    expect(rows.map(({ type }) => type)).toEqual(['IMAGE', 'IMAGE', 'TEXT']);
    expect(rows[2]).toEqual(text('Bye', 'RIGHT'));
    // Both pictures must decode from base64 to data that begins with the GIF signature.
    for (const row of rows.slice(0, 2)) expect(atob((row as { image: string }).image).slice(0, 3)).toBe('GIF');
  });
});
