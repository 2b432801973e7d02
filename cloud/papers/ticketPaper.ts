import { bindPages } from '../pdf';
import { cutTo, Sheet, wrap } from './Sheet';

/** A ticket as its guest takes it along. All texts are as they are read, in its language. */
interface TicketPaper {
  event: string;
  /** The kind of ticket. */
  kind: string;
  /** What the door reads. */
  code: string;
  facts: readonly (readonly [label: string, value: string])[];
  house: string;
}

const [WIDTH, HEIGHT] = [595, 842];
const [CARD, TOP] = [360, 72];
const LEFT = (WIDTH - CARD) / 2;
const MARGIN = 28;
const RIGHT = LEFT + CARD - MARGIN;
const BAND = 72;
const CODE = 248;
const [PALE, QUIET, DEEP] = ['#cbd5e1', '#64748b', '#004677'];
const [DASH, GAP] = [6, 5];

/** Large enough for any camera, with white around the code, and a line where the stub would be torn off. */
export function writeTicket({ event, kind, code, facts, house }: TicketPaper): Buffer {
  const sheet = new Sheet(HEIGHT);
  sheet.rect(LEFT, TOP, CARD, BAND, DEEP);
  sheet.text(LEFT + MARGIN, TOP + 43, cutTo(house, CARD - 2 * MARGIN, { size: 15, bold: true }), {
    ...{ size: 15, bold: true },
    color: '#ffffff',
  });
  let y = TOP + BAND + 12;
  for (const line of wrap(event, CARD - 2 * MARGIN, { size: 22, bold: true })) {
    y += 26;
    sheet.text(LEFT + MARGIN, y, line, { size: 22, bold: true });
  }
  y += 22;
  sheet.text(LEFT + MARGIN, y, cutTo(kind, CARD - 2 * MARGIN, { size: 14 }), { size: 14, color: QUIET });
  y += 28;
  sheet.code((WIDTH - CODE) / 2, y, CODE, code);
  y += CODE + 34;
  for (let x = LEFT; x < LEFT + CARD; x += DASH + GAP) sheet.rect(x, y, DASH, 1.5, PALE);
  y += 8;
  for (const [label, value] of facts) {
    y += 24;
    sheet.text(LEFT + MARGIN, y, label, { size: 12, color: QUIET });
    sheet.text(RIGHT, y, cutTo(value, CARD - 2 * MARGIN - 80, { size: 12, bold: true }), {
      ...{ size: 12, bold: true },
      right: true,
    });
  }
  y += 24;
  // The edge of the card.
  for (const [x, top, width, height] of [
    [LEFT, TOP, CARD, 1],
    [LEFT, y, CARD, 1],
    [LEFT, TOP, 1, y - TOP],
    [LEFT + CARD - 1, TOP, 1, y - TOP],
  ])
    sheet.rect(x, top, width, height, PALE);
  return bindPages([sheet.toString()]);
}
