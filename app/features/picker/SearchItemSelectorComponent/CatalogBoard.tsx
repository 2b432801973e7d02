/*
 * Joins a selector of categories to a list of rows, in one of two ways. Without sections a press
 * goes to the owner, who sends other rows back. With sections the rows stay: a press scrolls to
 * the place of the category, and scrolling marks the category that has been reached. The mark is
 * kept in a field and set through refs, so that moving it does not draw the board again.
 */
import React from 'react';
import { View } from 'react-native';
import ItemCategoryHorizontalComponent from '@/features/picker/cells/ItemCategoryHorizontalComponent';
import ItemCategoryVerticalComponent from '@/features/picker/cells/ItemCategoryVerticalComponent';
import type { ItemCategory } from '@/models/catalog/ItemCategory';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { MissingList } from '@/ui/lists/MissingList';
import type { Row } from '@/ui/lists/RowComponent';
import { RowList } from '@/ui/lists/RowList';
import styles, { liteStyles } from './CatalogBoard.styles';
import { isWide, type Section, sectionsOf } from './catalogRows';

interface CatalogBoardProps {
  /** None while the catalog is awaited. */
  rows: Row[] | null;
  /** What the items were chosen by. */
  categoryId: number | null;
  text: string;
  failed: boolean;
  columns: number;
  categories: readonly ItemCategory[];
  showCategories: boolean;
  /** The selector stands beside the items. */
  vertical: boolean;
  /** The list is read from category to category; else the selector filters it. */
  sections: boolean;
  lite: boolean;
  sideSpace: number;
  topSpacing: number;
  /** What lies over the end of the list has its place there. */
  bottomSpacing: number;
  onPressCategory: (category: ItemCategory | null) => void;
  onRetry: () => void;
  testIDPrefix?: string;
}

/** A scroll that the selector started passes other categories; none of them is marked until it has had this long. */
const SCROLL_MS = 600;

/** What a picker shows of its catalog: the selector of categories, and the list that it filters or scrolls. */
class CatalogBoard extends BasePureComponent<CatalogBoardProps> {
  private list = React.createRef<RowList>();
  private bar = React.createRef<ItemCategoryHorizontalComponent>();
  private column = React.createRef<InstanceType<typeof ItemCategoryVerticalComponent>>();
  /**
   * Kept with the rows and the number of columns it was worked out from, as scrolling asks for it
   * again and again.
   */
  private sections?: { rows: Row[]; columns: number; found: Section[] };
  private marked: number | null = null;
  private scrollsUntil = 0;

  override componentDidUpdate(before: CatalogBoardProps) {
    const { categoryId, text, sections } = this.props;
    // Another choice starts at the top, without animation, since the old offset means nothing in
    // the new rows.
    if (before.categoryId !== categoryId || before.text !== text) this.list.current?.scrollToOffset(0, false);
    // Reaches the selector when the owner changes the category. After a press the mark already
    // agrees, and nothing is done.
    if (!sections && categoryId !== this.marked) this.markCategory(categoryId);
  }

  /**
   * Just one of the two selectors is mounted, so the other ref is empty and its call does nothing.
   */
  markCategory(id: number | null) {
    this.marked = id;
    this.bar.current?.setSelectedItemCategory(id);
    this.column.current?.setSelectedItemCategory(id);
  }

  handleOnPressCategory = (category: ItemCategory | null) => {
    const { sections, rows, onPressCategory } = this.props;
    if (!sections) {
      // Noted before the owner is told, so that the update which follows finds the mark in
      // agreement.
      this.marked = category?.id ?? null;
      return onPressCategory(category);
    }
    const section = this.findSections().find(({ categoryId }) => categoryId === category?.id);
    if (!section || !rows) return;
    // Set before the scroll begins, because its first events must already be ignored.
    this.scrollsUntil = Date.now() + SCROLL_MS;
    this.marked = section.categoryId;
    this.list.current?.scrollToOffset(section.top);
  };

  private findSections() {
    const { rows, columns } = this.props;
    if (!rows) return [];
    // Compares the array itself and not its content: rows changed in place would keep the old
    // sections.
    if (this.sections?.rows !== rows || this.sections.columns !== columns) {
      this.sections = { rows, columns, found: sectionsOf(rows, columns) };
    }
    return this.sections.found;
  }

  handleOnScroll = (offset: number) => {
    if (!this.props.sections || Date.now() < this.scrollsUntil) return;
    // The last section that starts at or above the offset, with 4 to spare. With tops at 0, 300
    // and 700, an offset of 297 already gives the one at 300, and 295 still the one at 0. This
    // relies on sections ordered from top to bottom.
    const current = this.findSections().findLast(({ top }) => top <= offset + 4);
    if (current && current.categoryId !== this.marked) this.markCategory(current.categoryId);
  };

  renderSelector(vertical: boolean) {
    const { categories, showCategories, sections, lite, testIDPrefix } = this.props;
    if (!showCategories || !categories.length) return null;
    // The button for all categories is there only when the selector filters; a list in sections
    // already shows everything.
    const selector = {
      itemCategories: categories,
      showAllButton: !sections,
      lite,
      onPressItemCategory: this.handleOnPressCategory,
      testID: testIDPrefix && `${testIDPrefix}-category`,
    };
    return vertical ? (
      <ItemCategoryVerticalComponent ref={this.column} {...selector} />
    ) : (
      <ItemCategoryHorizontalComponent ref={this.bar} {...selector} />
    );
  }

  renderList() {
    const { rows, failed, columns, sideSpace, topSpacing, bottomSpacing, lite, onRetry } = this.props;
    // A failure goes before rows, so the retry is offered even if rows are at hand.
    if (failed || !rows) return <MissingList failed={failed} lite={lite} onRetry={onRetry} />;
    return (
      <RowList
        ref={this.list}
        rows={rows}
        columns={columns}
        isWide={isWide}
        onScroll={this.handleOnScroll}
        style={this.styles.list}
        contentStyle={{ paddingHorizontal: sideSpace, paddingTop: topSpacing, paddingBottom: bottomSpacing }}
      />
    );
  }

  override render() {
    const { vertical, lite } = this.props;
    return (
      <View style={[this.styles.container, lite && liteStyles.container]}>
        {!vertical && this.renderSelector(false)}
        <View style={this.styles.body}>
          {vertical && this.renderSelector(true)}
          <View style={this.styles.main}>{this.renderList()}</View>
        </View>
      </View>
    );
  }
}

export default withAppearance(CatalogBoard, styles);
