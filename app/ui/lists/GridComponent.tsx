import React from 'react';
import { type LayoutChangeEvent, ScrollView, type StyleProp, Text, View, type ViewStyle } from 'react-native';
import { BaseComponent, withAppearance } from '../base/BaseComponent';
import { Touchable } from '../controls/Touchable';
import styles from './GridComponent.styles';

export interface GridItem<Value = any> {
  value: Value;
  label: string;
}

interface GridProps<Value = any> {
  data: readonly GridItem<Value>[];
  /** The width of a cell, and its height unless that is given. */
  size: number;
  height?: number;
  selected?: Value;
  onPressItem: (item: GridItem<Value>) => void;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** Labelled choices in equal cells. The owner keeps which one is selected. */
class GridComponent extends BaseComponent<GridProps> {
  private scrollView = React.createRef<ScrollView>();

  /** A long list opens at its selected cell. */
  handleOnSelectedLayout = ({ nativeEvent }: LayoutChangeEvent) => {
    const { y, height } = nativeEvent.layout;
    this.scrollView.current?.scrollTo({ y: Math.max(0, y - 2 * height), animated: false });
  };

  renderCell(item: GridItem, place: number) {
    const { size, height = size, selected, onPressItem, testID } = this.props;
    const isSelected = item.value === selected;
    return (
      <Touchable
        key={place}
        style={[this.styles.cell, { width: size, height }]}
        activeOpacity={0.8}
        aria-pressed={isSelected}
        onPress={() => onPressItem(item)}
        onLayout={isSelected ? this.handleOnSelectedLayout : undefined}
        testID={testID}
      >
        <View style={[this.styles.choice, isSelected && this.styles.choice_selected]}>
          <Text style={this.styles.label_text}>{item.label}</Text>
        </View>
      </Touchable>
    );
  }

  override render() {
    const { data, style } = this.props;
    return (
      <ScrollView ref={this.scrollView} bounces={false} style={[this.styles.container, style]}>
        <View style={this.styles.content}>{data.map((item, place) => this.renderCell(item, place))}</View>
      </ScrollView>
    );
  }
}

export default withAppearance(GridComponent, styles);
