/*
 * Asks for the quantity of a raffle in a bottom sheet and answers with a plain number. The current
 * quantity is copied into the state on opening, the field edits it there, and the save button
 * passes it on. The number already generated is the lower limit, checked by the field and read
 * back through its ref.
 */
import React from 'react';
import { View } from 'react-native';
import { textsOf } from '@/foundation/texts/Localization';
import { raffleRecords } from '@/foundation/texts/raffleRecords';
import { AnswerSheet } from '@/ui/archetypes/AnswerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import AmountField from '@/ui/controls/AmountField';
import ButtonComponent from '@/ui/controls/ButtonComponent';

const texts = textsOf(raffleRecords);

interface Entries {
  quantity: number | null;
  /** As many are sold already. */
  generated: number;
}

/** How many entries a raffle offers: never fewer than it has sold. */
class RaffleQuantitySheet extends AnswerSheet<object, Entries, number, { quantity: number | null }> {
  override state = { quantity: null as number | null };
  private field = React.createRef<AmountField>();

  protected override opened({ quantity }: Entries) {
    this.setState({ quantity });
  }

  /**
   * As long as the field is not mounted there is nothing to ask, and the answer counts as not
   * acceptable.
   */
  protected override accepts() {
    return this.field.current?.isValid() ?? false;
  }

  protected override look() {
    return { snapPoints: [210], label: texts.raffle_edit_quantity, testID: 'raffle-quantity' };
  }

  /**
   * With 40 generated, 39 is wrong because 39 < 40, while 40 passes; an empty field counts as 0
   * and is wrong too. With none generated the field is not required, and an empty one is answered
   * as 0, because the caller expects a number and not null.
   */
  protected override content({ generated }: Entries) {
    const { quantity } = this.state;
    const tooLow = texts.formatString(texts.raffle_quantity_low, generated);
    return (
      <View style={[this.theme.tablet_center, this.theme.ph24, { gap: 16 }]}>
        <AmountField
          ref={this.field}
          kind="count"
          value={quantity}
          onChange={typed => this.setState({ quantity: typed })}
          placeholder={texts.raffle_initial}
          required={generated > 0}
          onValidate={() => ({ value: (quantity ?? 0) < generated, text: tooLow })}
          maxLength={12}
          autoFocus
          testID="item-service-summary-raffle-quantity"
        />
        <ButtonComponent
          title={texts.word_save}
          onPress={() => this.answer(quantity ?? 0)}
          testID="item-service-summary-save-raffle-quantity"
        />
      </View>
    );
  }
}

export default withAppearance(RaffleQuantitySheet);
