/*
 * Lets someone pick a way to pay and an amount, then hands both to onTake. The tiles are built
 * once from the request, while the chosen tile, the amount and the current problem live in state.
 * Keypad and note presses go through changeAmount, which applies a function from typedAmount and
 * clears the problem. Submitting, by the button or by a second press on the chosen tile, checks
 * the amount and either calls onTake or shows a refusal with a shake.
 */
import { Animated, ScrollView, Text, View } from 'react-native';
import { formatAmount } from '@/foundation/format/money';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { tender } from '@/foundation/texts/tender';
import { isDue } from '@/models/amounts';
import type { Denomination } from '@/models/payments/Denomination';
import { TransactionTenderType } from '@/models/payments/TransactionTender';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import NumberPadComponent from '@/ui/controls/NumberPadComponent/NumberPadComponent';
import { Touchable } from '@/ui/controls/Touchable';
import type { TenderSheetRequest } from '../charge/tenderSheet';
import styles from './TenderForm.styles';
import TenderTileComponent from './TenderTileComponent';
import { getFilteredDenominations, getFirstChoice, getTenderChoices, type TenderChoice } from './tenderChoices';
import { addNote, eraseKey, pressKey, propose, showAmount, type TypedAmount, toNumber } from './typedAmount';

const texts = textsOf(tender);

interface TenderFormProps {
  request: TenderSheetRequest;
  denominations: readonly Denomination[];
  /** Hidden, it keeps what was entered for whoever comes back. */
  isShown: boolean;
  /**
   * The value is above zero, and for anything but cash it has passed the limit check. Cash is
   * handed on as entered, so it can be more than what is due.
   */
  onTake: (choice: TenderChoice, value: number) => void;
  testIDPrefix: string;
}

interface State {
  /**
   * Null when the request allows no way to pay; submitting then does nothing.
   */
  chosen: TenderChoice | null;
  amount: TypedAmount;
  /**
   * While set, it takes the place of the hint under the amount. The next edit or choice clears it.
   */
  problem: string | null;
}

const { CASH, GIFT_CARD } = TransactionTenderType;

/** Rows as even as can be, of no more tiles than have room side by side. */
const inRows = (choices: readonly TenderChoice[], room: number) => {
  // With 7 choices and room for 3 this gives 3 rows; with no choices it gives 0, so the result is
  // an empty list and nothing is divided by that zero.
  const count = Math.ceil(choices.length / room);
  // Seven choices in 3 rows start at 0, 3 and 5 and end at 7, so the rows hold 3, 2 and 2 tiles.
  // Four choices with room for 3 become 2 and 2 instead of 3 and 1.
  const startOf = (row: number) => Math.ceil((row * choices.length) / count);
  // No row comes out empty, because there are never more rows than choices. The rendering relies
  // on that when it takes the key of a row from its first tile.
  return Array.from({ length: count }, (_, row) => choices.slice(startOf(row), startOf(row + 1)));
};

/** How something is paid, and how much of it. */
class TenderForm extends BaseComponent<TenderFormProps, State> {
  /**
   * Must stand before the state, whose initialiser reads it: class fields are set up in the order
   * in which they are written. The list is not rebuilt when the request changes, and its objects
   * keep their identity, so the chosen tile can be found with ===.
   */
  private choices = getTenderChoices(this.props.request);
  /**
   * A tender that comes with the request brings its own value; without one, the highest amount
   * that can be taken is proposed. Either way it counts as a proposal, so the first digit replaces
   * it.
   */
  override state: State = {
    chosen: getFirstChoice(this.choices, this.props.request),
    amount: propose(this.props.request.tender?.value ?? this.most),
    problem: null,
  };
  /**
   * Lives outside the state, as the animation changes it without setState.
   */
  private shake = new Animated.Value(0);

  /** Nothing but cash can be more than what is due. */
  private get most() {
    // With 40 pending and 25 on the card the limit is 25; with 10 pending it is 10, whatever else
    // the card holds.
    const { pending, platformCard } = this.props.request;
    return platformCard ? Math.min(pending, platformCard.getBalanceAmount()) : pending;
  }

  private changeAmount(edit: (amount: TypedAmount) => TypedAmount) {
    // The edit runs on the state as it is when the update is applied, not on this.state, so quick
    // presses in a row build on each other and no digit is lost.
    this.setState(({ amount }) => ({ amount: edit(amount), problem: null }));
  }

  handleOnPressChoice = (choice: TenderChoice) => {
    // The second press on a tile pays with it, just as the button does.
    if (choice === this.state.chosen) return this.submit();
    // The amount is corrected in a second update that sees the latest amount. With 32.40 due and
    // 50 counted in cash, a switch to a card proposes 32.40 again, while a typed 10 stays as it
    // is.
    this.setState({ chosen: choice, problem: null });
    // What was counted in cash is no amount for a card.
    if (choice.type !== CASH) this.changeAmount(amount => (this.exceeds(amount) ? propose(this.most) : amount));
  };

  private exceeds = (amount: TypedAmount) => isDue(toNumber(amount) - this.most);

  submit = () => {
    const { chosen, amount } = this.state;
    if (!chosen) return;
    // A text that ends in the dot is fine here: "12." becomes 12 and "0." becomes 0, which the
    // next check refuses.
    const value = toNumber(amount);
    if (value <= 0) this.refuse(texts.tender_nothing);
    else if (chosen.type !== CASH && this.exceeds(amount)) this.refuse(this.limitText);
    else this.props.onTake(chosen, value);
  };

  /**
   * Serves twice: as the refusal of too high an amount, and as the standing hint while a gift card
   * is chosen.
   */
  private get limitText() {
    const { currency, platformCard } = this.props.request;
    if (!platformCard) return texts.tender_too_much;
    return fillText(texts.tender_card_balance, { amount: formatAmount(currency, platformCard.getBalanceAmount()) });
  }

  private refuse(problem: string) {
    this.setState({ problem });
    // Puts the value at its far end at once, then lets the spring bring it back to 0. The low
    // friction makes it swing past 0, which is what looks like a shake. A new refusal starts again
    // from 1.
    this.shake.setValue(1);
    Animated.spring(this.shake, { toValue: 0, friction: 3, tension: 400, useNativeDriver: false }).start();
  }

  private renderTile = (choice: TenderChoice, isExtended: boolean) => {
    const { testIDPrefix } = this.props;
    // The name becomes the end of the test ID and depends on the layout too: an external card is
    // "press" on a wide tile and "press-2" on a compact one. Custom tenders share one name, so
    // React tells them apart by key instead. In other types, whatever is not a letter, digit or
    // underscore turns into a hyphen.
    const { key, type, isExternal, custom } = choice;
    const name = isExternal
      ? `press${isExtended ? '' : '-2'}`
      : custom
        ? `control-${isExtended ? 5 : 6}`
        : type.replace(/\W/g, '-');
    return (
      <TenderTileComponent
        key={key}
        choice={choice}
        isChosen={choice === this.state.chosen}
        isExtended={isExtended}
        onPress={this.handleOnPressChoice}
        testID={`${testIDPrefix}-${name}`}
      />
    );
  };

  private renderTiles() {
    // Wide tiles stand two in a row, compact ones three. A single choice is wide on any device, as
    // it has the row to itself.
    const isExtended = this.choices.length === 1 || ApplicationManager.getInstance().isTabletHorizontal();
    return (
      <ScrollView style={this.styles.tiles} contentContainerStyle={this.styles.tiles_content} role="radiogroup">
        {inRows(this.choices, isExtended ? 2 : 3).map(row => (
          <View key={row[0].key} style={this.styles.row}>
            {row.map(choice => this.renderTile(choice, isExtended))}
          </View>
        ))}
      </ScrollView>
    );
  }

  private renderNotes() {
    const { request, denominations, testIDPrefix } = this.props;
    // Adding up notes makes sense for cash alone, so the row disappears as soon as another tile is
    // chosen.
    if (this.state.chosen?.type !== CASH) return null;
    const notes = getFilteredDenominations(denominations, request.currency);
    // Without this an empty container would still be laid out between tiles and keypad.
    if (!notes.length) return null;
    return (
      <View style={this.styles.notes}>
        {notes.map(note => (
          <Touchable
            key={note}
            style={this.styles.note}
            onPress={() => this.changeAmount(amount => addNote(amount, note))}
            // The keys below have digits for names.
            accessibilityLabel={formatAmount(request.currency, note)}
            testID={`${testIDPrefix}-note-${note}`}
          >
            <Text style={this.styles.note_text} numberOfLines={1}>
              {note}
            </Text>
          </Touchable>
        ))}
      </View>
    );
  }

  override render() {
    const { request, isShown, testIDPrefix } = this.props;
    // Only the output goes away. The component itself stays mounted, and with it the state that
    // holds the choice and the amount.
    if (!isShown) return null;
    const { chosen, amount, problem } = this.state;
    const { currency, pending } = request;
    // Turns the spring into a sideways shift: 1 is 12 to the right, 0 is at rest, and the swing
    // below 0 goes to the left.
    const translateX = this.shake.interpolate({ inputRange: [-1, 1], outputRange: [-12, 12] });
    const hint = chosen?.type === GIFT_CARD ? this.limitText : `${texts.tender_due} ${formatAmount(currency, pending)}`;
    return (
      <View style={this.styles.container}>
        <Animated.View style={[this.styles.amount, { transform: [{ translateX }] }]}>
          <Text
            style={this.styles.amount_text}
            numberOfLines={1}
            adjustsFontSizeToFit
            testID={`${testIDPrefix}-amount`}
          >
            {showAmount(amount, currency)}
          </Text>
          <Text
            style={[this.styles.hint_text, !!problem && this.styles.problem_text]}
            role={problem ? 'alert' : undefined}
          >
            {problem ?? hint}
          </Text>
        </Animated.View>
        {this.renderTiles()}
        {this.renderNotes()}
        <NumberPadComponent
          type="propietary-numeric"
          decimal
          onValuePress={key => this.changeAmount(amount => pressKey(amount, key))}
          onDotPress={() => this.changeAmount(amount => pressKey(amount, '.'))}
          onBackPress={() => this.changeAmount(eraseKey)}
          testID={`${testIDPrefix}-key`}
        />
        <ButtonComponent
          title={`${texts.word_pay} ${showAmount(amount, currency)}`}
          onPress={this.submit}
          style={this.styles.button}
          buttonStyle={this.styles.button_surface}
          testID={`${testIDPrefix}-continue`}
        />
      </View>
    );
  }
}

export default withAppearance(TenderForm, styles);
