import { sumOf, toAmount } from '../amounts';
import { Model, type OneOf, twinOf } from '../Model';
import { InventoryMovement, InventoryMovementType } from './InventoryMovement';

export const InventoryType = {
  PURCHASE: 'purchase',
  SALE: 'sale',
  TRANSFER: 'transfer',
  /** What was counted, whatever the stock was before. */
  OPENING_BALANCE: 'opening-balance',
  ADJUSTMENT: 'adjustment',
  DAMAGE_LOSS: 'damage-loss',
  /** From a customer, or to a supplier. */
  RETURN: 'return',
} as const;
export type InventoryType = OneOf<typeof InventoryType>;

const fixedMovementTypes: Record<string, InventoryMovementType> = {
  [InventoryType.PURCHASE]: InventoryMovementType.IN,
  [InventoryType.SALE]: InventoryMovementType.OUT,
  [InventoryType.DAMAGE_LOSS]: InventoryMovementType.OUT,
};

/** The direction that all lines of such a document have; null where each has its own. */
export const getFixedMovementTypeForInventoryType = (type: InventoryType | null): InventoryMovementType | null =>
  type && Object.hasOwn(fixedMovementTypes, type) ? fixedMovementTypes[type] : null;

export const isOpeningBalanceInventoryType = (type: InventoryType | null) => type === InventoryType.OPENING_BALANCE;
export const isTransferInventoryType = (type: InventoryType | null) => type === InventoryType.TRANSFER;

/** A document that changes the stock. */
export class Inventory extends Model {
  static override nested = { inventoryMovements: () => InventoryMovement };
  static override dates = ['createdAt', 'deletedAt'];
  id: number | null = null;
  type: InventoryType | null = null;
  userId: number | null = null;
  businessId: number | null = null;
  orderId: number | null = null;
  /** The bill that the goods came with; the document changes with it alone. */
  expenseId: number | null = null;
  /** The invoice with which the goods have left. */
  invoiceId: number | null = null;
  reference: string | null = null;
  comments: string | null = null;
  inventoryMovements: InventoryMovement[] | null = null;
  createdAt: Date | null = null;
  /** Set by the device that deleted it, so that lists take it out. */
  deletedAt: Date | null = null;

  /** The sheets go on changing the very line that is given. */
  addMovement(movement: InventoryMovement) {
    this.inventoryMovements = [...(this.inventoryMovements ?? []), movement];
  }

  updateMovement(movement: InventoryMovement) {
    const lines = this.inventoryMovements ?? [];
    this.inventoryMovements = lines.map(line => (line.reference === movement.reference ? movement : line));
  }

  /** Takes the place of the pair's earlier version, and of the single line that it was made from. */
  upsertTransferPair(out: InventoryMovement, into: InventoryMovement) {
    const isEarlier = ({ reference, transferReference }: InventoryMovement) =>
      (reference && reference === out.reference) || (transferReference && transferReference === out.transferReference);
    const lines = this.inventoryMovements ?? [];
    const at = lines.findIndex(isEarlier);
    const others = lines.filter(line => !isEarlier(line));
    others.splice(at < 0 ? others.length : at, 0, out, into);
    this.inventoryMovements = others;
  }

  /** The other line of a transfer. */
  getTransferPartner({ reference, transferReference }: InventoryMovement) {
    const isPartner = (line: InventoryMovement) =>
      line.transferReference === transferReference && line.reference !== reference;
    return (transferReference && this.inventoryMovements?.find(isPartner)) || null;
  }

  /** One row for each line, and one for each transfer: where the item leaves. */
  getMovementsForDisplay() {
    const isArrival = (line: InventoryMovement) =>
      line.type === InventoryMovementType.IN && this.getTransferPartner(line)?.type === InventoryMovementType.OUT;
    return (this.inventoryMovements ?? []).filter(line => !isArrival(line));
  }

  getMovementsCountForDisplay() {
    return this.getMovementsForDisplay().length;
  }

  /** How many more of an item there are because of this document. */
  getNetQuantity(itemId: number) {
    const signs = { [InventoryMovementType.IN]: 1, [InventoryMovementType.OUT]: -1 } as Record<string, number>;
    const lines = this.inventoryMovements?.filter(line => line.itemId === itemId);
    return sumOf(lines, ({ type, quantity }) => toAmount(quantity) * (signs[type ?? ''] ?? 0));
  }

  getSerialized() {
    return new InventorySerialized(JSON.stringify(this));
  }
}
export class InventorySerialized extends twinOf(() => Inventory) {}
