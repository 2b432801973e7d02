import React from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import type { ItemCategory } from '@/models/catalog/ItemCategory';
import ChipBar from './ChipBar';
import { getContainerHeight } from './ChipBar.styles';

export interface CategorySelectorProps {
  itemCategories: readonly ItemCategory[];
  /** An entry for all categories together, which is then the one selected at the start. */
  showAllButton?: boolean;
  lite?: boolean;
  /** Null for all of them. */
  onPressItemCategory?: (category: ItemCategory | null) => void;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** The categories of a catalog side by side. */
export default class ItemCategoryHorizontalComponent extends React.PureComponent<CategorySelectorProps> {
  private bar = React.createRef<InstanceType<typeof ChipBar>>();

  getSize() {
    return getContainerHeight();
  }

  renderComponent() {
    return <ItemCategoryHorizontalComponent {...this.props} />;
  }

  /** Marks the category and brings it into view. */
  setSelectedItemCategory(id: number | null) {
    this.bar.current?.select(id);
  }

  handleOnPress = (id: number | null) => {
    const { itemCategories, onPressItemCategory } = this.props;
    onPressItemCategory?.(itemCategories.find(category => category.id === id) ?? null);
  };

  override render() {
    const { itemCategories, showAllButton, lite, style, testID } = this.props;
    return (
      <ChipBar
        ref={this.bar}
        chips={itemCategories.map(category => ({
          id: category.id,
          name: category.getName() ?? '',
          color: category.getColor(),
        }))}
        showAllButton={showAllButton}
        lite={lite}
        onPress={this.handleOnPress}
        style={style}
        testID={testID}
      />
    );
  }
}
