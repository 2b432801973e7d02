/*
 * Draws one appointment as a pressable row of fixed height: an avatar, the time with a status
 * badge, the customer's name, what is done and, if asked for, who serves. The texts are read from
 * the service at each drawing and nothing is kept in state, so a row shows whatever its props
 * hold. The height comes from one exported function, which the row's own style, the size it
 * reports and the two-column grid share.
 */
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import UserSmallSimpleComponent from '@/features/accounts/UserSmallSimpleComponent';
import { getInitialsFromName } from '@/foundation/format/names';
import type { Palette } from '@/foundation/palette';
import type { Service } from '@/models/orders/Service';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { RowComponent } from '@/ui/lists/RowComponent';
import AvatarComponent from '@/ui/parts/AvatarComponent';
import { FitText } from '@/ui/parts/FitText';
import StatusBadge from '@/ui/parts/StatusBadge';

export interface ServiceRowProps {
  service: Service;
  /**
   * Receives the service of the row. Without it the row is drawn disabled.
   */
  onPress?: (service: Service) => void;
  /** Where the appointments of several people stand together. */
  showProfessional?: boolean;
  /** One of two beside each other, which has a ground of its own. */
  gridItem?: boolean;
  /**
   * Laid over the row's own styles and those of the grid, so it wins where they differ.
   */
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/**
 * The drawn height and the reported size both come from here and must stay equal. The fullest text
 * column takes 22 + 24 + 20 + 30 = 96 of the 116, so another line or a larger font has 20 left.
 */
export const getContainerHeight = () => 116;

/**
 * `grid_item` is laid over `container`: it narrows the side padding from 24 to 16 and adds ground
 * and border, but leaves the height alone, so a row is 116 high in either place.
 */
const styles = (colors: Palette) => ({
  container: {
    height: getContainerHeight(),
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 24,
  },
  grid_item: {
    paddingHorizontal: 16,
    backgroundColor: colors.secondaryContent,
    borderWidth: 1,
    borderColor: colors.borderContent,
    borderRadius: 8,
  },
  texts: { flex: 1 },
  head: { height: 22, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12 },
  time: { flexShrink: 1, fontFamily: FontFamily.medium, fontSize: 15, color: colors.primaryText },
  name: { fontFamily: FontFamily.bold, fontSize: 17, lineHeight: 24, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 15, lineHeight: 20, color: colors.secondaryText },
  professional: { height: 30, gap: 8 },
});

/** One appointment in a list: when, for whom, what, and how it stands. */
class ServiceSimpleComponent extends RowComponent<ServiceRowProps> {
  getSize() {
    return getContainerHeight();
  }

  /**
   * Without a customer's name, what is done moves up into the name line and the line below is left
   * out, so it isn't shown twice. The spoken label drops empty parts before joining, so a missing
   * name or status leaves no stray comma.
   */
  override render() {
    const { service, onPress, showProfessional, gridItem, style, testID } = this.props;
    const status = service.getStatusAttributes();
    const customer = service.getCustomerName();
    const what = service.getDisplayName();
    const { professionalUser } = service;
    return (
      <Touchable
        style={[this.styles.container, gridItem && this.styles.grid_item, style]}
        disabled={!onPress}
        onPress={() => onPress?.(service)}
        accessibilityLabel={[
          service.getTimespan(),
          customer,
          what,
          showProfessional && professionalUser?.getFullName(),
          status.text,
        ]
          .filter(Boolean)
          .join(', ')}
        testID={testID}
      >
        <AvatarComponent
          size={48}
          source={service.requestUser?.getImage()}
          initials={customer ? getInitialsFromName(customer) : undefined}
        />
        <View style={this.styles.texts}>
          <View style={this.styles.head}>
            <Text style={this.styles.time} numberOfLines={1}>
              {service.getTimespan()}
            </Text>
            {!!status.text && <StatusBadge text={status.text} color={status.color} />}
          </View>
          <FitText style={this.styles.name}>{customer || what}</FitText>
          {!!customer && (
            <Text style={this.styles.text} numberOfLines={1}>
              {what}
            </Text>
          )}
          {showProfessional && professionalUser && (
            <UserSmallSimpleComponent user={professionalUser} style={this.styles.professional} />
          )}
        </View>
      </Touchable>
    );
  }
}

export default withAppearance(ServiceSimpleComponent, styles);
