/*
 * Lets a note be written in a sheet: what is passed on opening fills the state, typing changes
 * only that state, and confirming answers with the trimmed text.
 */
import { textsOf } from '@/foundation/texts/Localization';
import { order } from '@/foundation/texts/orders/order';
import { AnswerSheet } from '@/ui/archetypes/AnswerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import { TextSheetContent } from '@/ui/sheets/TextSheetContent';

const texts = textsOf(order);

/** Asks for a note; it is presented with the one there is. An empty answer takes it away. */
class NoteSelectorComponent extends AnswerSheet<object, string | null, string | null, { text: string }> {
  override state = { text: '' };

  /**
   * The field is controlled and needs a string, so no note becomes an empty one here.
   */
  protected override opened(note: string | null) {
    this.setState({ text: note ?? '' });
  }

  protected override look() {
    return { snapPoints: [270], label: texts.order_add_note, testID: 'note' };
  }

  /**
   * Spaces are trimmed on confirming and not while typing, so that words can be separated; an
   * answer of two spaces becomes null.
   */
  protected override content() {
    return (
      <TextSheetContent
        title={texts.order_add_note}
        placeholder={texts.order_note_placeholder}
        value={this.state.text}
        onChangeText={text => this.setState({ text })}
        multiline
        numberOfLines={4}
        maxLength={500}
        onConfirm={() => this.answer(this.state.text.trim() || null)}
        testIDPrefix="note"
      />
    );
  }
}

export default withAppearance(NoteSelectorComponent);
