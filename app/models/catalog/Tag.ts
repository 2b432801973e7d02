import { type Json, Model, type OneOf, twinOf } from '../Model';

export const TagType = { ITEMS: 'items', CUSTOMERS: 'customers' } as const;
export type TagType = OneOf<typeof TagType>;

/** Whether a tunnel can read it: whole numbers with commas between them. */
export const isCommand = (text: string) => /^\s*\d+(\s*,\s*\d+)*\s*$/.test(text);

/** Names the printer, workstation or print proxy that receives the lines of the tagged items. */
export class Tag extends Model {
  id: number | null = null;
  businessId: number | null = null;
  userId: number | null = null;
  name: string | null = null;
  type: TagType | null = null;
  printerId: number | null = null;
  printerDetails: Json | null = null;
  workstationId: number | null = null;
  workstationDetails: Json | null = null;
  createdAt: string | null = null;
  estimatedCompletionTime: number | null = null;
  startAfterTime: number | null = null;
  triggerAfterPayment: boolean | null = null;
  showReceiptHeaders: boolean | null = null;
  showReceiptOrderInformation: boolean | null = null;
  printTwoCopies: boolean | null = null;
  printOnlyChanges: boolean | null = null;
  /** Numbers that a wash tunnel runs, separated by ",". */
  command: string | null = null;
  onlineProxyId: number | null = null;
  onlineProxyDetails: Json | null = null;

  getSerialized() {
    return new TagSerialized(JSON.stringify(this));
  }

  /** What the tunnel runs, in order; pieces that do not begin with a whole number are left out. */
  getCommandNumbers() {
    return (this.command ?? '')
      .split(',')
      .map(piece => Number.parseInt(piece, 10))
      .filter(Number.isFinite);
  }
}
export class TagSerialized extends twinOf(() => Tag) {}
