/*
 * Asks for an amount, a quantity and, if wanted, a customer, and has the cloud make that many gift
 * cards. The form lives in the sheet's state, which is put back to its start at each opening. A
 * press on the button sends the request through once(), then tells the rest of the app by an
 * event, and either answers the sheet or leaves it open with a message. The customer is chosen in
 * a second sheet, mounted inside this one and reached by a ref.
 */
import React from 'react';
import { Text, View } from 'react-native';
import { BalancesApi } from '@/api/balances';
import { ConnectionManager } from '@/api/ConnectionManager';
import { once } from '@/api/core/once';
import CustomerPicker from '@/features/customers/CustomerPicker';
import { EventManager } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { connectionErrorTitle } from '@/foundation/logs/errorTitles';
import type { Palette } from '@/foundation/palette';
import { session } from '@/foundation/session';
import { giftCards } from '@/foundation/texts/giftCards';
import { textsOf } from '@/foundation/texts/Localization';
import type { Customer } from '@/models/customers/Customer';
import type { Currency } from '@/models/places/Currency';
import { AnswerSheet } from '@/ui/archetypes/AnswerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import AmountField from '@/ui/controls/AmountField';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import PressField from '@/ui/controls/PressField';
import SimpleHeaderComponent from '@/ui/headers/SimpleHeaderComponent';
import Pair from '@/ui/parts/Pair';

const texts = textsOf(giftCards);

interface State {
  /**
   * Null while nothing is typed. Both null and 0 keep the button disabled.
   */
  amount: number | null;
  quantity: number | null;
  customer: Customer | null;
  loading: boolean;
  /**
   * Shown above the button, both for a failed request and for cards that an earlier request had
   * already made. Null hides it.
   */
  problem: string | null;
}

/** As many as the cloud makes at once. */
const MOST = 1000;

/**
 * Names every field of the state, because setState merges: a field left out here would keep its
 * value from the last opening. The quantity begins at 1, so an amount is enough to enable the
 * button.
 */
const NOTHING: State = { amount: null, quantity: 1, customer: null, loading: false, problem: null };

const styles = (colors: Palette) => ({
  content: { gap: 16 },
  text: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  problem_text: { fontFamily: FontFamily.medium, fontSize: 15, color: colors.destructive },
});

/** Makes gift cards that the house gives away, or sells elsewhere. */
class GiftCardGenerateSelector extends AnswerSheet<object, void, void, State> {
  override state = NOTHING;
  private people = React.createRef<InstanceType<typeof CustomerPicker>>();

  /**
   * Runs the reset on opening and not on closing, so no amount, customer or message of an earlier
   * use is carried into the next one.
   */
  protected override opened() {
    this.setState(NOTHING);
  }

  protected override look() {
    return { snapPoints: [520], label: texts.gift_cards_generate_title, testID: 'gift-card-generate' };
  }

  /**
   * Sends what is in the state at the moment of the press. A failure is caught here, logged and
   * shown as text, and the sheet stays open with its values for another try.
   */
  handleOnPressGenerate = async () => {
    const owner = session().getOwner();
    const { amount, quantity, customer, loading } = this.state;
    // The button is disabled without an amount or a quantity, but the check also narrows the types
    // for the call below. While a request is under way, a further press ends here.
    if (!owner || !amount || !quantity || loading) return;
    this.setState({ loading: true, problem: null });
    const client = ConnectionManager.getInstance(BalancesApi);
    const currency = session().getCurrency() as Currency;
    try {
      // Each card is money: whoever asks again after a lost answer wants the same ones.
      const { isEarlier } = await once(client, 'new gift cards', { amount, quantity }, keyed =>
        keyed.generateMerchantGiftCards(owner.userId, owner.businessId, amount, quantity, currency, customer?.id),
      );
      // Sent before the two outcomes part, so an earlier request that turns out to have succeeded
      // refreshes the listeners as well.
      EventManager.getInstance().dispatchEvent('GIFT_CARDS_CHANGED');
      // An answer that belongs to an earlier request is not passed off as new cards: the sheet
      // stays and says so. Otherwise it is answered and done.
      if (isEarlier) this.setState({ problem: texts.gift_cards_generate_earlier });
      else this.answer();
    } catch (failure) {
      error('GiftCardGenerateSelector/handleOnPressGenerate', failure);
      this.setState({ problem: connectionErrorTitle(failure) });
    }
    // Reached after success and failure alike, since the catch above does not throw again. Without
    // it the button would stay busy after an error.
    this.setState({ loading: false });
  };

  /**
   * Builds the form from the state. The quantity is cut to MOST while it is typed, so 5000 becomes
   * 1000, while null and 0 pass through unchanged and disable the button. The customer picker
   * answers with a list, of which the first entry's customer is taken.
   */
  protected override content() {
    const { amount, quantity, customer, loading, problem } = this.state;
    return (
      <View style={[this.theme.tablet_center, this.theme.ph24, this.styles.content]}>
        <SimpleHeaderComponent title={texts.gift_cards_generate_title} />
        <Text style={this.styles.text}>{texts.gift_cards_generate_text}</Text>
        <Pair>
          <AmountField
            value={amount}
            onChange={typed => this.setState({ amount: typed })}
            placeholder={texts.gift_cards_amount}
            testID="gift-card-generate-amount"
          />
          <AmountField
            kind="count"
            value={quantity}
            onChange={typed => this.setState({ quantity: typed && Math.min(typed, MOST) })}
            placeholder={texts.gift_cards_quantity}
            testID="gift-card-generate-quantity"
          />
        </Pair>
        <PressField
          text={customer?.getFullName() ?? ''}
          placeholder={`${texts.word_customer} (${texts.word_optional})`}
          onPress={() =>
            this.people.current?.present(undefined, ([{ customer: chosen }]) => this.setState({ customer: chosen }))
          }
          testID="gift-card-generate-customer"
        />
        {problem && <Text style={this.styles.problem_text}>{problem}</Text>}
        <ButtonComponent
          title={texts.gift_cards_generate_title}
          onPress={this.handleOnPressGenerate}
          loading={loading}
          disabled={!amount || !quantity}
          testID="gift-card-generate-button"
        />
        <CustomerPicker ref={this.people} />
      </View>
    );
  }
}

export default withAppearance(GiftCardGenerateSelector, styles);
