/*
 * A sheet for entering the first number, the last number and the final day of a range of receipt
 * numbers. `opened` clears the form and settles the type, `content` draws the fields and judges
 * them with the functions from `receiptNumbers`, and `handleOnPressSave` checks them once more
 * before it sends them. The sheet answers its caller only after the server has accepted the
 * numbers. When the request fails, the sheet shows the reason and keeps what was typed.
 */
import React from 'react';
import { ScrollView, Text, View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { FiscalRecordsApi } from '@/api/fiscalRecords';
import { getTaxReceiptAttributes } from '@/foundation/captions/fiscalAttributes';
import { todayInShop } from '@/foundation/format/shopDays';
import { error } from '@/foundation/logs/errors';
import { connectionErrorReason } from '@/foundation/logs/errorTitles';
import type { Palette } from '@/foundation/palette';
import { session } from '@/foundation/session';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { ncf } from '@/foundation/texts/ncf';
import type { TaxReceipt } from '@/models/fiscal/TaxReceipt';
import type { TaxReceiptType } from '@/models/fiscal/values';
import { AnswerSheet } from '@/ui/archetypes/AnswerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import ActionBar from '@/ui/controls/ActionBar';
import ChoiceField from '@/ui/controls/ChoiceField';
import DateField from '@/ui/controls/DateField';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import HeaderComponent from '@/ui/headers/HeaderComponent';
import Pair from '@/ui/parts/Pair';
import Section from '@/ui/parts/Section';
import { judgeFirst, judgeLast, judgeUntil, prefixOf, readNumber, TYPES, typeIn, whyOver } from './receiptNumbers';

const texts = textsOf(ncf);

interface Params {
  /** All that the shop has. */
  known: readonly TaxReceipt[];
  /** The type whose numbers are replaced; none for another one. */
  type: TaxReceiptType | null;
}

/**
 * `first` and `last` hold the text as typed, with or without a prefix, and become numbers only on
 * saving. `until` is null where no day was chosen. `problem` is the reason why the last save
 * failed, and goes away with a new attempt or another choice of type.
 */
interface State {
  type: TaxReceiptType;
  first: string;
  last: string;
  until: Date | null;
  isSaving: boolean;
  problem: string | null;
}

const styles = (colors: Palette) => ({
  now_text: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  problem_text: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.primaryText },
});

/** The numbers that the tax office has granted for one type of receipt. */
class UpdateTaxReceiptSequenceSelectorComponent extends AnswerSheet<object, Params, void, State> {
  override state: State = { type: TYPES[0], first: '', last: '', until: null, isSaving: false, problem: null };
  /**
   * The order matters: on saving, the focus goes to the first invalid field in this order.
   */
  private fields = {
    first: React.createRef<InstanceType<typeof TextInputComponent>>(),
    last: React.createRef<InstanceType<typeof TextInputComponent>>(),
    until: React.createRef<DateField>(),
  };

  /**
   * The sheet stays mounted between two uses, so everything from the last one must be cleared
   * here. A given type wins, then the first in `TYPES` that the shop lacks. If it has only
   * `DO_32`, the sheet starts with `DO_31`; if it has them all, it starts with `DO_32` again.
   */
  protected override opened({ known, type }: Params) {
    const free = TYPES.find(one => !known.some(range => range.type === one));
    this.setState({
      ...{ type: type ?? free ?? TYPES[0], first: '', last: '', until: null, isSaving: false, problem: null },
    });
  }

  protected override look({ type }: Params) {
    return { snapPoints: ['100%' as const], label: type ? texts.ncf_edit : texts.ncf_add, testID: 'ncf-numbers' };
  }

  handleOnPressSave = async () => {
    const owner = session().getOwner();
    const { type, first, last, until, isSaving } = this.state;
    // `filter` asks all three fields instead of stopping at the first invalid one. A field that is
    // not mounted counts as invalid.
    const wrong = Object.values(this.fields).filter(field => !field.current?.isValid());
    // With valid fields but no owner, or while a save is running, there is nothing to focus and
    // the press has no effect.
    if (!owner || isSaving || wrong.length) return wrong[0]?.current?.focus();
    this.setState({ isSaving: true, problem: null });
    try {
      // Both ways of writing give the same number: for `do-01`, `B0100000150` and `150` are each
      // read as 150. An empty last number is read as 0 and sent as null.
      const [sequence, lastSequence] = [first, last].map(text => readNumber(type, text).number);
      const api = ConnectionManager.getInstance(FiscalRecordsApi);
      await api.updateTaxReceiptSequence(owner.userId, owner.businessId, type, sequence, lastSequence || null, until);
      // Reached only when the request did not throw, so the caller's callback does not run for
      // numbers that were refused.
      this.answer();
    } catch (failure) {
      error('UpdateTaxReceiptSequenceSelectorComponent/handleOnPressSave', failure);
      this.setState({ problem: connectionErrorReason(failure) });
    }
    // Runs after success and after failure alike. Without it the button would go on loading and
    // `isSaving` would turn away the next attempt.
    this.setState({ isSaving: false });
  };

  /**
   * The fields expect a flag and a text, where true means that something is wrong. Null from a
   * judging function becomes false with an empty text.
   */
  private judge = (problem: string | null) => ({ value: !!problem, text: problem ?? '' });

  /**
   * Typing a first number such as `E31` switches the type to `DO_31`, unless the sheet was opened
   * for a given type; then a foreign prefix is reported as a problem. The first number must lie
   * beyond those already given: with 150 given, 150 is refused and 151 passes. The last may equal
   * the first, which makes a range of one.
   */
  protected override content({ known, type: fixed }: Params) {
    const { type, first, last, until, isSaving, problem } = this.state;
    // Looked up by the type in the state and not by the one in the parameters, so the current
    // number and the check of the first number follow the choice.
    const range = known.find(one => one.type === type);
    return (
      <View style={this.theme.flex_1}>
        <HeaderComponent
          title={fixed ? texts.ncf_edit : texts.ncf_add}
          close
          onPressClose={this.dismiss}
          backTestID="ncf-numbers-close"
        />
        <ScrollView
          style={this.theme.flex_1}
          contentContainerStyle={this.theme.tablet_center}
          keyboardShouldPersistTaps="handled"
        >
          <Section fields>
            <ChoiceField
              value={type}
              onChange={chosen => this.setState({ type: chosen, problem: null })}
              options={TYPES.map(value => ({
                value,
                title: `${prefixOf(value)} · ${getTaxReceiptAttributes(value).text}`,
              }))}
              placeholder={texts.ncf_type}
              testID="ncf-numbers-type"
            />
            {range && (
              <Text style={this.styles.now_text}>
                {whyOver(range) ? texts.ncf_over_text : fillText(texts.ncf_now, { number: range.fullSequence ?? '' })}
              </Text>
            )}
            <Pair>
              <TextInputComponent
                ref={this.fields.first}
                value={first}
                onChangeText={text => this.setState({ first: text, type: (!fixed && typeIn(text)) || type })}
                onValidate={text => this.judge(judgeFirst(type, text, range))}
                placeholder={texts.ncf_first}
                autoCapitalize="characters"
                required
                testID="ncf-numbers-first"
              />
              <TextInputComponent
                ref={this.fields.last}
                value={last}
                onChangeText={text => this.setState({ last: text })}
                onValidate={text => this.judge(judgeLast(type, text, first))}
                placeholder={texts.ncf_last}
                autoCapitalize="characters"
                testID="ncf-numbers-last"
              />
            </Pair>
            <DateField
              ref={this.fields.until}
              value={until}
              onChange={day => this.setState({ until: day })}
              minDate={todayInShop()}
              onValidate={judgeUntil}
              placeholder={texts.ncf_until}
              testID="ncf-numbers-until"
            />
            {problem && (
              <Text style={this.styles.problem_text} role="alert">
                {problem}
              </Text>
            )}
          </Section>
        </ScrollView>
        <ActionBar
          main={{
            title: texts.word_save,
            onPress: this.handleOnPressSave,
            loading: isSaving,
            testID: 'ncf-numbers-save',
          }}
        />
      </View>
    );
  }
}

export default withAppearance(UpdateTaxReceiptSequenceSelectorComponent, styles);
