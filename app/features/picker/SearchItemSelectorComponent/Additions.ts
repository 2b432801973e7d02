import { linesOfOtherHours } from '@/features/draft/caches/AssignedDiscounts';
import { error } from '@/foundation/logs/errors';
import type { Item } from '@/models/catalog/Item';
import type { OrderProduct } from '@/models/orders/OrderProduct';
import { addUnit, discountedLines, type Lines, removeUnit, unitOf } from './lines';
import type { PickerLines } from './PickerLines';
import type { PickerProps } from './PickerProps';

/**
 * Adds units in the order in which they were pressed. The caller is asked about each and may take its time; what is
 * pressed meanwhile waits, and is asked about with the lines as they are then.
 */
export class Additions {
  private waiting: Item[] = [];
  private isAsking = false;

  constructor(
    private readonly lines: PickerLines,
    private readonly caller: () => Pick<PickerProps, 'onItemAdded' | 'order'>,
  ) {}

  add(item: Item) {
    if (this.isAsking) {
      this.waiting.push(item);
      return;
    }
    const unit = unitOf(item);
    const { line, lines } = addUnit(this.lines.current, unit, this.apart);
    const answer = this.caller().onItemAdded?.(line, lines) ?? true;
    if (typeof answer === 'boolean') this.take(answer, unit, lines);
    else this.await(answer, unit, lines);
  }

  /** The reverse of the last addition. */
  takeBack(item: Item) {
    this.lines.change(current => removeUnit(current, item, this.apart));
  }

  private get apart() {
    const ofOtherHours = linesOfOtherHours(this.lines.current).map(line => line.orderReference);
    return new Set([...discountedLines(this.caller().order), ...ofOtherHours]);
  }

  private async await(answer: Promise<boolean>, unit: OrderProduct, lines: Lines) {
    this.isAsking = true;
    try {
      this.take(await answer, unit, lines);
    } catch (failure) {
      error('SearchItemSelectorComponent/onItemAdded', failure);
    }
    this.isAsking = false;
    const next = this.waiting.shift();
    if (next) this.add(next);
  }

  /** Refused means that the caller has put the lines into the order itself. */
  private take(isOurs: boolean, unit: OrderProduct, lines: Lines) {
    if (isOurs) this.lines.change(current => addUnit(current, unit, this.apart).lines);
    else this.lines.settle(lines);
  }
}
