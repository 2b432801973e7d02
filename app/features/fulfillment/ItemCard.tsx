/*
 * Shows one item of an order and, while it is not over, the fields to change it. The card keeps no
 * state: item, people and the typed `draft` come in as props, and each change goes out through a
 * callback. What it shows therefore changes only once its owner passes new props. Typing just
 * alters the draft, and nothing counts as done before `onApply`.
 */
import { Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { fulfillment } from '@/foundation/texts/fulfillment';
import { textsOf } from '@/foundation/texts/Localization';
import type { User } from '@/models/accounts/User';
import { asQuantity, toAmount } from '@/models/amounts';
import type { FulfillmentItem } from '@/models/orders/FulfillmentRow';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import PressField from '@/ui/controls/PressField';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import Pair from '@/ui/parts/Pair';
import Section from '@/ui/parts/Section';
import { formatWhen, isOver } from './describeRow';
import PersonField from './PersonField';
import StatusPill from './StatusPill';

const texts = textsOf(fulfillment);

interface ItemCardProps {
  item: FulfillmentItem;
  people: User[];
  /** What is typed as done. */
  draft: string;
  onPressStatus: () => void;
  /**
   * Only reports the press; choosing the moment is up to the owner, as the card has no calendar.
   */
  onPressExpected: () => void;
  onAssign: (user: User) => void;
  onChangeDraft: (text: string) => void;
  /**
   * Comes without the text, because the owner already holds the `draft` it passed in.
   */
  onApply: () => void;
}

const styles = (colors: Palette) => ({
  head: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  texts: { flex: 1, gap: 2 },
  name: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 14, color: colors.secondaryText },
  count: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  field: { flex: 1 },
  button: { width: 120 },
});

/** One line of an order: how much of it is done, by when the rest will be, and who does it. */
class ItemCard extends BaseComponent<ItemCardProps> {
  private describe() {
    const { quantity, fulfilledQuantity, startedAt, completedAt } = this.props.item;
    // Both become amounts before they are subtracted: 5 ordered and 2 done leave 3 remaining.
    const [ordered, done] = [toAmount(quantity), toAmount(fulfilledQuantity)];
    // Gives a list of one or none, so that spreading it below drops a time that is not set: an
    // item not yet begun has no line for its start.
    const fact = (label: string, value: string) => (value ? [`${label}: ${value}`] : []);
    // `render` uses each text as its key, so two equal ones must not occur in a card. The labels
    // in front keep start and completion apart even when both fall on the same minute.
    return [
      [
        `${texts.fulfillment_setup_ordered}: ${ordered}`,
        `${texts.fulfillment_remaining}: ${asQuantity(ordered - done)}`,
      ].join(' · '),
      ...fact(texts.fulfillment_list_started, formatWhen(startedAt)),
      ...fact(texts.fulfillment_setup_completed_at, formatWhen(completedAt)),
    ];
  }

  /**
   * The button and the keyboard's submit key do the same. The decimal pad and the 8 characters
   * only narrow what can be typed: a text like "1..5" still fits, so whoever applies the draft
   * must expect one that is no number.
   */
  renderCount() {
    const { item, draft, onChangeDraft, onApply } = this.props;
    return (
      <View style={this.styles.count}>
        <TextInputComponent
          value={draft}
          placeholder={texts.fulfillment_done}
          onChangeText={onChangeDraft}
          onSubmitEditing={onApply}
          keyboardType="decimal-pad"
          maxLength={8}
          selectTextOnFocus
          style={this.styles.field}
          testID={`fulfillment-item-${item.id}-done`}
        />
        <ButtonComponent
          title={texts.word_apply}
          inverse
          onPress={onApply}
          style={this.styles.button}
          testID={`fulfillment-item-${item.id}-apply`}
        />
      </View>
    );
  }

  override render() {
    const { item, people, onPressStatus, onPressExpected, onAssign } = this.props;
    const { id, name, status, expectedCompletionAt, assignedToId, assignedName } = item;
    // Once an item is over there is nothing left to plan or count, so the expected time, the
    // person and the count are left out. The status pill stays outside this condition and can
    // still be pressed.
    const over = isOver(item);
    // If this is empty, the field below has only its placeholder to show.
    const expected = formatWhen(expectedCompletionAt);
    return (
      <Section fields>
        <View style={this.styles.head}>
          <View style={this.styles.texts}>
            <Text style={this.styles.name} numberOfLines={1}>
              {name}
            </Text>
            {this.describe().map(text => (
              <Text key={text} style={this.styles.text}>
                {text}
              </Text>
            ))}
          </View>
          <StatusPill
            status={status}
            label={name ?? ''}
            onPress={onPressStatus}
            testID={`fulfillment-item-${id}-status`}
          />
        </View>
        {!over && (
          <>
            <Pair>
              <PressField
                text={expected}
                placeholder={texts.fulfillment_setup_expected}
                onPress={onPressExpected}
                testID={`fulfillment-item-${id}-expected`}
              />
              <PersonField
                label={texts.fulfillment_person}
                people={people}
                id={assignedToId}
                name={assignedName}
                onChange={onAssign}
                testID={`fulfillment-item-${id}-person`}
              />
            </Pair>
            {this.renderCount()}
          </>
        )}
      </Section>
    );
  }
}

export default withAppearance(ItemCard, styles);
