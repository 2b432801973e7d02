import { Text, View } from 'react-native';
import { withAppearance } from '../base/BaseComponent';
import { FontFamily } from '../base/FontFamily';
import { Touchable } from '../controls/Touchable';
import { RowComponent } from '../lists/RowComponent';
import AvatarComponent from '../parts/AvatarComponent';
import { Icon } from '../parts/Icon';

export interface DemoCustomer {
  id: number;
  name: string;
  email: string;
}

const firstNames = ['Marta', 'Íñigo', 'Núria', 'Chen', 'Amélie', 'Pau', 'Lucía', 'Omar'];
const lastNames = ['Soler', 'García', 'Puig', 'Wang', 'Roca', 'Vidal', 'Ortega'];
export const demoCustomers = (count: number): DemoCustomer[] =>
  Array.from({ length: count }, (_, index) => ({
    id: index + 1,
    name: `${firstNames[index % firstNames.length]} ${lastNames[index % lastNames.length]} ${index + 1}`,
    email: `customer${index + 1}@example.com`,
  }));

interface DemoCustomerRowProps {
  customer: DemoCustomer;
  selected?: boolean;
  onPress: () => void;
}

/** Stands in the gallery for the rows of the features. */
class DemoCustomerRow extends RowComponent<DemoCustomerRowProps> {
  getSize() {
    return 72;
  }

  override render() {
    const { customer, selected, onPress } = this.props;
    return (
      <Touchable style={this.styles.container} onPress={onPress} testID="gallery-customer">
        <AvatarComponent size={40} initials={customer.name.slice(0, 1)} />
        <View style={this.styles.texts}>
          <Text style={this.styles.name_text} numberOfLines={1}>
            {customer.name}
          </Text>
          <Text style={this.styles.email_text} numberOfLines={1}>
            {customer.email}
          </Text>
        </View>
        <Text style={this.styles.name_text}>{customer.id}.50</Text>
        {selected && <Icon name="check" color={this.colors.secondaryAccent} />}
      </Touchable>
    );
  }
}

export default withAppearance(DemoCustomerRow, colors => ({
  container: {
    height: 72,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 24,
    borderBottomWidth: 1,
    borderColor: colors.borderSecondary,
  },
  texts: { flex: 1 },
  name_text: { fontFamily: FontFamily.regular, fontSize: 16, color: colors.primaryText },
  email_text: { marginTop: 4, fontFamily: FontFamily.regular, fontSize: 14, color: colors.secondaryText },
}));
