import { Text, View } from 'react-native';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import SimpleHeaderComponent from '@/ui/headers/SimpleHeaderComponent';
import { type Row, RowComponent } from '@/ui/lists/RowComponent';
import { RowList } from '@/ui/lists/RowList';
import DemoCustomerRow, { demoCustomers } from '../DemoCustomerRow';
import Specimen from '../Specimen';

class DemoCell extends RowComponent<{ name: string; price: string }> {
  getSize() {
    return 96;
  }
  override render() {
    return (
      <View style={this.styles.container}>
        <Text style={this.styles.name_text} numberOfLines={2}>
          {this.props.name}
        </Text>
        <Text style={this.styles.price_text}>{this.props.price}</Text>
      </View>
    );
  }
}
const Cell = withAppearance(DemoCell, colors => ({
  container: {
    height: 84,
    margin: 6,
    padding: 12,
    justifyContent: 'space-between',
    borderRadius: 8,
    backgroundColor: colors.primaryContent,
  },
  name_text: { fontFamily: FontFamily.medium, fontSize: 15, color: colors.primaryText },
  price_text: { fontFamily: FontFamily.regular, fontSize: 14, color: colors.secondaryText },
}));

const nothing = () => {};
const customers = () => demoCustomers(10_000).map(customer => new DemoCustomerRow({ customer, onPress: nothing }));
const isTitle = (row: Row) => row instanceof SimpleHeaderComponent;
const catalog = () =>
  ['Coffee', 'Pastries', 'Lunch'].flatMap((title, part) => [
    new SimpleHeaderComponent({ title, style: { paddingHorizontal: 6 } }),
    ...Array.from({ length: 7 + part }, (_, n) => new Cell({ name: `${title} ${n + 1}`, price: `${n + 1}.20` })),
  ]);

export const lists = () => (
  <>
    <Specimen name="RowList of 10,000 rows" wide>
      <View style={{ height: 420 }}>
        <RowList rows={customers()} testID="gallery-list" />
      </View>
    </Specimen>
    <Specimen name="RowList, three cells side by side under full-width titles">
      <View style={{ height: 420 }}>
        <RowList rows={catalog()} columns={3} isWide={isTitle} testID="gallery-grid" />
      </View>
    </Specimen>
  </>
);
