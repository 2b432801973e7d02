import React from 'react';
import type { ItemCategory } from '@/models/catalog/ItemCategory';
import type { RowList } from '@/ui/lists/RowList';
import type ItemCategoryHorizontalComponent from './cells/ItemCategoryHorizontalComponent';

export interface CategoryStart {
  id: number | null;
  top: number;
}

/** A scroll that a chip started passes other categories; none of them is marked until it has had this long. */
const SCROLL_MS = 600;
/** Browsers stop a little before or after the place that they were sent to. */
const NEAR = 1;

/** Keeps a list of categories and the chips above it at the same one. */
export class CategoryScroll {
  readonly list = React.createRef<RowList>();
  readonly chips = React.createRef<ItemCategoryHorizontalComponent>();
  /** Where each category begins, in its order. */
  starts: readonly CategoryStart[] = [];
  private marked: number | null = null;
  private scrollsUntil = 0;

  goTo = (category: ItemCategory | null) => {
    const start = this.starts.find(({ id }) => id === category?.id);
    if (!start) return;
    this.marked = start.id;
    this.scrollsUntil = Date.now() + SCROLL_MS;
    this.list.current?.scrollToOffset(start.top);
  };

  follow = (offset: number) => {
    if (Date.now() < this.scrollsUntil) return;
    const { id = null } = this.starts.findLast(({ top }) => top <= offset + NEAR) ?? {};
    if (id === null || id === this.marked) return;
    this.marked = id;
    this.chips.current?.setSelectedItemCategory(id);
  };
}
