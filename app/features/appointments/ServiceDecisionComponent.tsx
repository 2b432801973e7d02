/*
 * Shows a requested appointment with two round buttons beside it, one to accept and one to
 * decline. A press does not decide yet: it opens a dialog, and its positive button calls onDecide
 * with the service and the answer. The component keeps no result, so a decided row changes when
 * its parent passes other props or takes it away.
 */
import React from 'react';
import { View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { serviceRecords } from '@/foundation/texts/services/serviceRecords';
import type { Service } from '@/models/orders/Service';
import { withAppearance } from '@/ui/base/BaseComponent';
import { Touchable } from '@/ui/controls/Touchable';
import DialogComponent from '@/ui/dialogs/DialogComponent';
import { RowComponent } from '@/ui/lists/RowComponent';
import { Icon } from '@/ui/parts/Icon';
import ServiceSimpleComponent, { type ServiceRowProps } from './ServiceSimpleComponent';

const texts = textsOf(serviceRecords);

interface DecisionProps extends Omit<ServiceRowProps, 'gridItem'> {
  /** Asked and answered: whether somebody may come. The server has the last word, so the row stays as it is. */
  onDecide: (service: Service, accepted: boolean) => void;
  /**
   * Changes the background of the whole row and nothing else.
   */
  selected?: boolean;
}

/**
 * One number for the frame, the inner row, the column and getSize, so that the height told and the
 * height drawn stay the same.
 */
const HEIGHT = 170;
/**
 * Leaves 4 on either side of a button 44 wide. In height, two buttons and the gap take 44 + 16 +
 * 44 = 104 of the 170.
 */
const COLUMN = 52;

const styles = (colors: Palette) => ({
  container: { height: HEIGHT, flexDirection: 'row' },
  selected: { backgroundColor: colors.optionSelectedBackground },
  service: { flex: 1, height: HEIGHT, paddingRight: 0 },
  column: { width: COLUMN, height: HEIGHT, alignItems: 'center', justifyContent: 'center', gap: 16, marginRight: 12 },
  button: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  circle: { width: 36, height: 36, alignItems: 'center', justifyContent: 'center', borderRadius: 18 },
});

/** An appointment that somebody has asked for, and the two answers. */
class ServiceDecisionComponent extends RowComponent<DecisionProps> {
  private dialog = React.createRef<InstanceType<typeof DialogComponent>>();

  getSize() {
    return HEIGHT;
  }

  /**
   * Service and callback are taken when the button is pressed. If the row gets another service
   * while the dialog is open, the answer still belongs to the one that was asked about.
   */
  private decide(accepted: boolean) {
    const { service, onDecide } = this.props;
    this.dialog.current?.present({
      title: accepted ? texts.service_decision_positive : texts.service_decision_negative,
      buttonPositiveTitle: accepted ? texts.service_accept : texts.service_decline,
      buttonPositiveStyle: accepted ? this.theme.background_positive : this.theme.background_destructive,
      buttonNegativeTitle: texts.word_cancel,
      // The one place where onDecide is called; cancelling reports nothing to the parent.
      buttonPositiveOnPress: () => onDecide(service, accepted),
    });
  }

  /**
   * The spoken label adds the customer's name, or the service's if there is none, so that the same
   * button can be told apart from row to row. Without a testID the button gets none; "request"
   * gives "request-accept" and "request-decline". The area to press is 44 wide, the circle in it
   * 36.
   */
  renderButton(accepted: boolean) {
    const { service, testID } = this.props;
    const title = accepted ? texts.service_accept : texts.service_decline;
    const ground = accepted ? this.theme.background_positive : this.theme.background_destructive;
    return (
      <Touchable
        style={this.styles.button}
        onPress={() => this.decide(accepted)}
        accessibilityLabel={`${title}: ${service.getCustomerName() ?? service.getDisplayName()}`}
        testID={testID && `${testID}-${accepted ? 'accept' : 'decline'}`}
      >
        <View style={[this.styles.circle, ground]}>
          <Icon name={accepted ? 'check' : 'close'} size={20} color={this.colors.textOnDark} />
        </View>
      </Touchable>
    );
  }

  override render() {
    // What the inner row has no use for is taken out here. The caller's style belongs to the outer
    // frame, as the inner row has a style of its own that lets it fill the space beside the
    // column.
    const { onDecide, selected, style, ...row } = this.props;
    return (
      <View style={[this.styles.container, selected && this.styles.selected, style]}>
        <DialogComponent ref={this.dialog} />
        <ServiceSimpleComponent {...row} style={this.styles.service} />
        <View style={this.styles.column}>
          {this.renderButton(true)}
          {this.renderButton(false)}
        </View>
      </View>
    );
  }
}

export default withAppearance(ServiceDecisionComponent, styles);
