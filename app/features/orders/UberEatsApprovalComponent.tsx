/*
 * Asks in a sheet when an order will be ready for pickup and, for some orders, for instructions to
 * go with it. The caller passes the question to present, whose onConfirm becomes the receiver of
 * the answer. While the sheet is open, the chosen minutes and the typed text live in the state.
 * confirm turns them into a PickupPromise, and the back button dismisses the sheet.
 */
import { ScrollView, Text, View } from 'react-native';
import {
  getUberEatsReadyForPickupOptions,
  getUberEatsReadyForPickupTime,
  UBER_EATS_READY_FOR_PICKUP_MINUTES,
} from '@/foundation/captions/uberEats';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { orderRecords } from '@/foundation/texts/orders/orderRecords';
import type { Order } from '@/models/orders/Order';
import { AnswerSheet } from '@/ui/archetypes/AnswerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { theme } from '@/ui/base/theme';
import ActionBar from '@/ui/controls/ActionBar';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import StatusScrollableComponent from '@/ui/lists/StatusScrollableComponent';

const texts = textsOf(orderRecords);

export interface PickupPromise {
  readyForPickupTime: string;
  /**
   * Null if no instructions were asked for or the text was blank.
   */
  pickupInstructions: string | null;
}

interface PickupQuestion {
  title: string;
  confirmButtonTitle: string;
  /**
   * Decides through isPickupOrder whether instructions are asked for.
   */
  order: Order;
  /** Only another time, for an order that was accepted before. */
  mode?: 'updateReadyTime';
  onConfirm: (promise: PickupPromise) => void;
}

/**
 * The minutes are a string because they are compared strictly with the value of each option. The
 * first of the offered minutes is chosen from the start.
 */
const start = { minutes: String(UBER_EATS_READY_FOR_PICKUP_MINUTES[0]), instructions: '' };

const styles = (colors: Palette) => ({
  container: { ...theme(colors).tablet_center, gap: 16, paddingHorizontal: 24, paddingBottom: 8 },
  title: { fontFamily: FontFamily.special_bold, fontSize: 18, color: colors.primaryText },
  chips: { flexDirection: 'row', flexWrap: 'wrap' },
  chip: { height: 52, paddingVertical: 4 },
});

/** A delivery service wants to know when its rider can come. */
class UberEatsApprovalComponent extends AnswerSheet<object, PickupQuestion, PickupPromise, typeof start> {
  override state = start;

  override present(question: PickupQuestion) {
    super.present(question, question.onConfirm);
  }

  /**
   * Puts back the first choice and an empty text, since what was entered for one order must not
   * turn up in the question about the next.
   */
  protected override opened() {
    this.setState(start);
  }

  protected override look({ title }: PickupQuestion) {
    return { snapPoints: [480], label: title, testID: 'pickup-time' };
  }

  private confirm(asksInstructions: boolean) {
    const { minutes, instructions } = this.state;
    // The time is worked out when the button is pressed, not when the chip was chosen.
    // Instructions are trimmed, and an empty result becomes null: '  Back door ' is sent as 'Back
    // door', three spaces as null.
    this.answer({
      readyForPickupTime: getUberEatsReadyForPickupTime(Number.parseInt(minutes, 10)),
      pickupInstructions: (asksInstructions && instructions.trim()) || null,
    });
  }

  protected override content({ title, confirmButtonTitle, order, mode }: PickupQuestion) {
    const { minutes, instructions } = this.state;
    // Changing the time of an accepted order leaves the instructions out, even for a pickup order.
    const asksInstructions = mode !== 'updateReadyTime' && order.isPickupOrder();
    return (
      <>
        <ScrollView
          style={this.theme.flex_1}
          contentContainerStyle={this.styles.container}
          keyboardShouldPersistTaps="handled"
        >
          <Text style={this.styles.title} accessibilityRole="header">
            {title}
          </Text>
          <View style={this.styles.chips}>
            {getUberEatsReadyForPickupOptions().map(option => (
              <StatusScrollableComponent
                key={option.value}
                text={option.title}
                selected={option.value === minutes}
                onPress={() => this.setState({ minutes: option.value })}
                style={this.styles.chip}
                testID="pickup-time-option"
              />
            ))}
          </View>
          {asksInstructions && (
            <TextInputComponent
              placeholder={texts.order_pickup_instructions}
              value={instructions}
              onChangeText={text => this.setState({ instructions: text })}
              multiline
              numberOfLines={3}
              maxLength={500}
              testID="pickup-time-instructions"
            />
          )}
        </ScrollView>
        <ActionBar
          main={{
            title: confirmButtonTitle,
            // Passes on the same decision that showed or hid the field, so text from a field that
            // is not shown is never sent.
            onPress: () => this.confirm(asksInstructions),
            testID: 'pickup-time-confirm',
          }}
          other={{ title: texts.word_back, onPress: this.dismiss }}
        />
      </>
    );
  }
}

export default withAppearance(UberEatsApprovalComponent, styles);
