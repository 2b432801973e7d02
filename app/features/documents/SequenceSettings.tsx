/*
 * A form for the pattern of document numbers: optional prefix, separator and suffix, the number of
 * digits and, where allowed, the next number. Subclasses supply how the record is read and
 * written. `fetch` notes which parts the record has, the chips switch them on and off, and
 * `result` combines the draft with that choice. Both the preview and `save` go through `result`,
 * so what is shown is what would be sent.
 */
import { View } from 'react-native';
import { inWords } from '@/foundation/logs/inWords';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { sequence } from '@/foundation/texts/sequence';
import { OrderSequence } from '@/models/orders/OrderSequence';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import AmountField from '@/ui/controls/AmountField';
import ChoiceField from '@/ui/controls/ChoiceField';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import { ChoiceChips } from '@/ui/lists/ChoiceChips';
import FactRow from '@/ui/lists/FactRow';
import Section from '@/ui/parts/Section';

const texts = textsOf(sequence);

/**
 * The order here is the order of the sections on screen, and `used` keeps to it as well.
 */
const PARTS = ['prefix', 'separator', 'suffix'] as const;
type Part = (typeof PARTS)[number];

/** Longer ones do not fit on a receipt. */
const LONGEST = 12;
/**
 * The highest choice for the digits. The list offers 0 and then 2 to 10: nine entries, with `at`
 * from 0 to 8 and 2 added to each.
 */
const DIGITS = 10;

interface Extra {
  /** The parts that the numbers have. What was typed for another one stays, should it come back. */
  used: readonly Part[];
}

/** How the documents of one kind are numbered. */
export abstract class SequenceSettings extends RecordForm<OrderSequence, ScreenProps, Extra> {
  abstract read(owner: Owner): Promise<OrderSequence>;
  /**
   * `changes` has the three parts and the padding in every save, but `sequence` only when the
   * number was changed.
   */
  abstract write(owner: Owner, changes: Partial<OrderSequence>): Promise<OrderSequence>;
  /** Whether a business may go on from the numbers that it gave elsewhere. */
  protected canSkip() {
    return true;
  }

  begin() {
    return new OrderSequence();
  }
  protected override extra(): Extra {
    return { used: [] };
  }

  protected override async fetch(owner: Owner) {
    const record = await this.read(owner);
    // A part that is null or empty in the record starts as switched off, so its text field is
    // hidden.
    this.setState({ used: PARTS.filter(part => record[part]) });
    return record;
  }

  /** As it would be saved. */
  private get result() {
    const { draft, used } = this.state;
    // Only this copy loses the parts that are switched off. If "A" was typed as prefix and then
    // switched off, the draft still has "A" while `null` goes into the copy.
    return draft.copyWith(Object.fromEntries(PARTS.map(part => [part, used.includes(part) ? draft[part] : null])));
  }

  /** The number itself only if it was typed: others may have taken some since. */
  save(owner: Owner) {
    const { prefix, suffix, separator, padLength, sequence: next } = this.result;
    // The comparison is with the record as it was loaded. If that says 42 and the field says 100,
    // `sequence: 100` is sent; if the field still says 42, the key is left out altogether. Where
    // `canSkip` is false it is left out too.
    const isSkipping = this.canSkip() && next !== this.record.sequence;
    const series = { prefix, suffix, separator, padLength, ...(isSkipping && { sequence: next }) };
    return inWords(this.write(owner, series), { 'sequence/number_given': () => texts.sequence_given });
  }

  /**
   * The chips rebuild `used` by filtering `PARTS`, which changes this one part, keeps the others
   * as they are and cannot list a part twice. The text field exists only while the part is in use,
   * so `required` does not concern a part that is switched off.
   */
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

  /**
   * The preview is worked out again at each render, so it follows the typing and the chips before
   * anything is saved.
   */
  fields() {
    return (
      <>
        <Section>
          <FactRow
            label={texts.sequence_next}
            value={this.result.getNextNumber()}
            strong
            testID={`${this.about().testID}-preview`}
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
          {this.canSkip() && (
            <AmountField {...this.bindValue('sequence')} kind="count" placeholder={texts.sequence_continue} required />
          )}
        </Section>
      </>
    );
  }
}
