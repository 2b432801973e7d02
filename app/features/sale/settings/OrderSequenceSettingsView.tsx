import { View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { EntityOptionsApi } from '@/api/entityOptions';
import { type Owner, session } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { sequence } from '@/foundation/texts/sequence';
import { OrderSequence } from '@/models/orders/OrderSequence';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import ChoiceField from '@/ui/controls/ChoiceField';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import { ChoiceChips } from '@/ui/lists/ChoiceChips';
import FactRow from '@/ui/lists/FactRow';
import Section from '@/ui/parts/Section';

const texts = textsOf(sequence);
const api = () => ConnectionManager.getInstance(EntityOptionsApi);

const PARTS = ['prefix', 'separator', 'suffix'] as const;
type Part = (typeof PARTS)[number];

/** Longer ones do not fit on a receipt. */
const LONGEST = 12;
const DIGITS = 10;

interface Extra {
  /** The parts that the numbers have. What was typed for another one stays, should it come back. */
  used: readonly Part[];
}

/** How orders are numbered. */
class OrderSequenceSettingsView extends RecordForm<OrderSequence, ScreenProps, Extra> {
  about() {
    return { name: 'OrderSequenceSettingsView', title: texts.sequence_orders, testID: 'order-sequence-settings' };
  }
  begin() {
    return new OrderSequence();
  }
  protected override extra(): Extra {
    return { used: [] };
  }

  protected override async fetch({ userId, businessId }: Owner) {
    const record = await api().retrieveOrderSequenceConfig(userId, businessId);
    this.setState({ used: PARTS.filter(part => record[part]) });
    return record;
  }

  /** As it would be saved. */
  private get result() {
    const { draft, used } = this.state;
    return draft.copyWith(Object.fromEntries(PARTS.map(part => [part, used.includes(part) ? draft[part] : null])));
  }

  save({ userId, businessId }: Owner) {
    const { prefix, suffix, separator, padLength } = this.result;
    return api().updateOrderSequenceConfig(userId, businessId, { prefix, suffix, separator, padLength });
  }

  protected override menu() {
    return [{ title: texts.sequence_reset, icon: 'restart', destructive: true, onPress: this.handleOnPressReset }];
  }

  handleOnPressReset = () => {
    const owner = session().getOwner();
    if (!owner) return;
    this.dialogComponent.current?.present({
      title: texts.sequence_reset_question,
      buttonPositiveTitle: texts.sequence_reset,
      buttonPositiveStyle: this.theme.background_destructive,
      buttonNegativeTitle: texts.word_cancel,
      buttonPositiveOnPress: () =>
        this.act(
          'OrderSequenceSettingsView/resetSequence',
          () => api().resetOrderSequenceConfig(owner.userId, owner.businessId),
          // What is being typed stays.
          answer => this.change({ sequence: answer.sequence ?? 1 }),
        ),
    });
  };

  renderPart(part: Part) {
    const title = texts[`sequence_${part}`];
    const isUsed = this.state.used.includes(part);
    const { testID } = this.about();
    return (
      <Section key={part} title={title}>
        <View>
          <ChoiceChips
            choices={[
              { value: false, text: texts.sequence_none },
              { value: true, text: texts.sequence_custom },
            ]}
            value={isUsed}
            onChange={use =>
              this.setState(({ used }) => ({ used: PARTS.filter(one => (one === part ? use : used.includes(one))) }))
            }
            testID={`${testID}-${part}`}
          />
          {isUsed && (
            <TextInputComponent
              {...this.bind(part)}
              placeholder={texts.sequence_custom}
              required
              maxLength={LONGEST}
              autoCapitalize="none"
              autoCorrect={false}
              autoComplete="off"
              style={[this.theme.mh24, this.theme.mt8, this.theme.mb16]}
            />
          )}
        </View>
      </Section>
    );
  }

  fields() {
    return (
      <>
        <Section>
          <FactRow
            label={texts.sequence_next}
            value={this.result.getNextNumber()}
            strong
            testID="order-sequence-settings-preview"
          />
        </Section>
        {PARTS.map(part => this.renderPart(part))}
        <Section title={texts.sequence_digits} fields>
          <ChoiceField
            {...this.bindValue('padLength')}
            placeholder={texts.sequence_digits}
            options={[
              { title: texts.sequence_digits_none, value: 0 },
              ...Array.from({ length: DIGITS - 1 }, (_, at) => ({ title: String(at + 2), value: at + 2 })),
            ]}
            missing={String(this.state.draft.padLength ?? '')}
          />
        </Section>
      </>
    );
  }
}

export default withAppearance(OrderSequenceSettingsView);
