/*
 * Shows the categories as a scrolling column of tabs and keeps the selected id in its own state. A
 * press reports the category to the owner and marks its row, while an owner that changes the
 * selection from outside calls setSelectedItemCategory through a ref, which also scrolls. The
 * entry for all categories is null in the list and null as an id, so both ways share one
 * comparison.
 */
import React from 'react';
import { ScrollView, Text, View } from 'react-native';
import { texts } from '@/foundation/texts/Localization';
import type { ItemCategory } from '@/models/catalog/ItemCategory';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { Touchable } from '@/ui/controls/Touchable';
import type { CategorySelectorProps } from './ItemCategoryHorizontalComponent';
import styles, { getItemHeight } from './ItemCategoryVerticalComponent.styles';

type Id = number | null;

/** The categories of a catalog one below the other, beside its items. */
class ItemCategoryVerticalComponent extends BaseComponent<CategorySelectorProps, { selectedId: Id }> {
  /**
   * Read once, when the component is created: later props leave the selection alone. Without the
   * entry for all, the first category is selected, or null if there is none.
   */
  override state = { selectedId: this.props.showAllButton ? null : (this.props.itemCategories[0]?.id ?? null) };
  private list = React.createRef<ScrollView>();

  /** Marks the category and brings it into view. */
  setSelectedItemCategory(selectedId: Id) {
    this.setState({ selectedId });
    // The entry for all matches null at place 0. An id that is not in the list gives -1.
    const place = this.entries.findIndex(category => (category?.id ?? null) === selectedId);
    // Stops one row early, so the row before the selected one stays in sight: place 3 scrolls to
    // (3 - 1) * 60 = 120. Places 0 and -1 would give a negative offset and are held at the top.
    this.list.current?.scrollTo({ y: Math.max(0, (place - 1) * getItemHeight()) });
  }

  private get entries(): (ItemCategory | null)[] {
    const { itemCategories, showAllButton } = this.props;
    return showAllButton ? [null, ...itemCategories] : [...itemCategories];
  }

  private handleOnPress(category: ItemCategory | null) {
    // The owner hears of the press first. The id set afterwards is the pressed one, so it also
    // wins over a selection that the owner makes during the call.
    this.props.onPressItemCategory?.(category);
    this.setState({ selectedId: category?.id ?? null });
  }

  renderRow(category: ItemCategory | null) {
    const id = category?.id ?? null;
    const selected = id === this.state.selectedId;
    const { testID } = this.props;
    return (
      <Touchable
        key={id}
        style={[
          this.styles.row,
          selected && this.styles.row_selected,
          category && { borderLeftColor: category.getColor() },
        ]}
        onPress={() => this.handleOnPress(category)}
        role="tab"
        aria-selected={selected}
        testID={testID && `${testID}-${id ?? 'all'}`}
      >
        <Text style={[this.styles.title_text, selected && this.styles.title_selected_text]} numberOfLines={2}>
          {category?.getName() ?? texts.word_all}
        </Text>
      </Touchable>
    );
  }

  override render() {
    return (
      <View style={[this.styles.container, this.props.style]} role="tablist">
        <ScrollView
          ref={this.list}
          contentContainerStyle={this.styles.list_content}
          showsVerticalScrollIndicator={false}
        >
          {this.entries.map(category => this.renderRow(category))}
        </ScrollView>
      </View>
    );
  }
}

export default withAppearance(ItemCategoryVerticalComponent, styles);
