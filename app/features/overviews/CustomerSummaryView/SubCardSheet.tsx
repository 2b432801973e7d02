/*
 * Asks for a name in a sheet with a single text field and answers with the trimmed text. The state
 * holds what has been typed and the problem to show under it; opening clears both, and `accepts`
 * turns an empty name down by setting the problem.
 */
import { customerRecords } from '@/foundation/texts/customers/customerRecords';
import { textsOf } from '@/foundation/texts/Localization';
import { AnswerSheet } from '@/ui/archetypes/AnswerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import { TextSheetContent } from '@/ui/sheets/TextSheetContent';

const texts = textsOf(customerRecords);

/** Asks whose card a further one is: a child's, a colleague's. */
class SubCardSheet extends AnswerSheet<object, void, string, { text: string; problem: string | null }> {
  override state = { text: '', problem: null };

  protected override opened() {
    // Without this reset, a name or a problem left from an earlier opening would show again.
    this.setState({ text: '', problem: null });
  }

  /**
   * Gets the label already trimmed by `confirm`, so '   ' arrives as '' and is refused, while '
   * Ana ' arrives as 'Ana' and passes.
   */
  protected override accepts(label: string) {
    if (!label) this.setState({ problem: texts.customer_loyalty_sub_required });
    return !!label;
  }

  protected override look() {
    return { snapPoints: [230], label: texts.customer_loyalty_sub_name, testID: 'customer-summary-sub-loyalty' };
  }

  protected override content() {
    const { text, problem } = this.state;
    // Shared by the keyboard's submit and the confirm button. Only the answer is trimmed; the
    // field keeps its spaces, so typing between two words isn't disturbed. Each change of the text
    // also clears the problem.
    const confirm = () => this.answer(text.trim());
    return (
      <TextSheetContent
        title={texts.customer_loyalty_sub_name}
        placeholder={texts.customer_name}
        value={text}
        onChangeText={typed => this.setState({ text: typed, problem: null })}
        onSubmitEditing={confirm}
        onConfirm={confirm}
        problem={problem}
        testIDPrefix="customer-summary-sub-loyalty"
      />
    );
  }
}

export default withAppearance(SubCardSheet);
