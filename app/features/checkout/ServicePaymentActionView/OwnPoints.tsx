import React from 'react';
import { Text, View } from 'react-native';
import { formatNumber } from '@/foundation/format/money';
import { error } from '@/foundation/logs/errors';
import { connectionErrorReason } from '@/foundation/logs/errorTitles';
import type { Palette } from '@/foundation/palette';
import { displayPayment } from '@/foundation/texts/customers/displayPayment';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { loyalty } from '@/foundation/texts/loyalty';
import type { Order } from '@/models/orders/Order';
import { PhoneNumber } from '@/models/places/PhoneNumber';
import { noteTouch } from '@/shell/root/touches';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import type { Field } from '@/ui/controls/Field';
import PhoneNumberComponent from '@/ui/controls/PhoneNumberComponent';
import { addMember, findMembers, giveOrderTo, mayCollect } from '../charge/collectPoints';
import type { Earned } from '../charge/findEarned';

const texts = textsOf(displayPayment, loyalty);

interface OwnPointsProps extends Earned {
  /** With the order as it is then; hers, if she wanted the points. */
  onEnd: (order: Order) => void;
}

interface State {
  phoneNumber: PhoneNumber;
  isBusy: boolean;
  problem: string | null;
}

const styles = (colors: Palette) => ({
  container: { alignSelf: 'stretch', gap: 12 },
  text: { fontFamily: FontFamily.regular, fontSize: 18, textAlign: 'center', color: colors.secondaryText },
  problem: { fontFamily: FontFamily.medium, fontSize: 16, textAlign: 'center', color: colors.destructive },
  button: { height: 72, maxWidth: 'auto' },
  surface: { height: 72, borderRadius: 8 },
  label: { fontSize: 20 },
});

/** A customer who is not known yet collects her points herself. Strangers learn nothing of whoever has a number. */
class OwnPoints extends ManagedComponent<OwnPointsProps, State> {
  override state: State = { phoneNumber: new PhoneNumber(), isBusy: false, problem: null };
  private field = React.createRef<any>() as React.RefObject<Field | null>;

  handleOnPressCollect = async () => {
    const { order, onEnd } = this.props;
    const { phoneNumber, isBusy } = this.state;
    if (isBusy || !this.field.current?.isValid()) return;
    const isCurrent = this.turn('collect');
    this.setState({ isBusy: true, problem: null });
    try {
      const members = await findMembers(phoneNumber);
      const member = members.length === 1 ? members[0] : await addMember(phoneNumber.getFullPhoneNumber(), phoneNumber);
      // Written down without a network: the cloud does not know her yet.
      if (!member.id) throw new Error('The customer has not reached the cloud');
      const hers = mayCollect(member) ? await giveOrderTo(order, member) : order;
      if (isCurrent()) onEnd(hers);
    } catch (failure) {
      error('OwnPoints/collect', failure);
      if (isCurrent()) this.setState({ isBusy: false, problem: connectionErrorReason(failure) });
    }
  };

  private renderButton = (title: string, name: string, onPress: () => void, inverse = false) => (
    <ButtonComponent
      title={title}
      inverse={inverse}
      loading={!inverse && this.state.isBusy}
      onPress={onPress}
      style={this.styles.button}
      buttonStyle={this.styles.surface}
      textStyle={this.styles.label}
      testID={`customer-display-points-${name}`}
    />
  );

  override render() {
    const { order, points, onEnd } = this.props;
    const { phoneNumber, problem } = this.state;
    return (
      <View style={this.styles.container}>
        <Text style={this.styles.text}>
          {fillText(texts.customer_display_points_offer, { points: formatNumber(String(points), order.currency) })}
        </Text>
        {!!problem && <Text style={this.styles.problem}>{problem}</Text>}
        <PhoneNumberComponent
          ref={this.field as React.Ref<any>}
          phoneNumber={phoneNumber}
          onChange={changed => {
            noteTouch();
            this.setState({ phoneNumber: changed });
          }}
          required
          onSubmitEditing={this.handleOnPressCollect}
          testID="customer-display-points-phone"
        />
        {this.renderButton(texts.customer_display_points_collect, 'collect', this.handleOnPressCollect)}
        {this.renderButton(texts.loyalty_popup_without, 'skip', () => onEnd(order), true)}
      </View>
    );
  }
}

export default withAppearance(OwnPoints, styles);
