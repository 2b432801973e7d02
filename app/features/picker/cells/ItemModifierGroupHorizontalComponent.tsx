/*
 * Turns modifier groups into chips for a ChipBar and its presses back into groups. The bar deals
 * in ids, so a pressed id is looked up in the current props before the owner is called.
 */
import React from 'react';
import type { ItemModifierGroup } from '@/models/catalog/ItemModifierGroup';
import ChipBar from './ChipBar';

interface GroupBarProps {
  itemModifierGroups: readonly ItemModifierGroup[];
  onPressItemModifierGroup: (group: ItemModifierGroup) => void;
}

/** The groups of modifiers side by side. */
export default class ItemModifierGroupHorizontalComponent extends React.PureComponent<GroupBarProps> {
  private bar = React.createRef<InstanceType<typeof ChipBar>>();

  /** Marks the group and brings it into view. */
  setSelectedItemModifierGroup(id: number | null) {
    // Does nothing while the bar is not mounted.
    this.bar.current?.select(id);
  }

  handleOnPress = (id: number | null) => {
    // An id without a group, null included, is dropped, since the owner's callback expects a real
    // group.
    const group = this.props.itemModifierGroups.find(other => other.id === id);
    if (group) this.props.onPressItemModifierGroup(group);
  };

  override render() {
    const chips = this.props.itemModifierGroups.map(group => ({
      id: group.id,
      name: group.name ?? '',
      color: group.getColor(),
    }));
    return <ChipBar ref={this.bar} chips={chips} onPress={this.handleOnPress} testID="modifier-group" />;
  }
}
