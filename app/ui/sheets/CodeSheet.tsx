/*
 * Asks for a code, looks it up and answers the sheet with what was found. Subclasses give the
 * wording in about and the lookup in find; typing, submitting and failures are handled here.
 * Opening and submitting each take a new 'lookup' turn, and the outcome of find reaches the sheet
 * only while its turn is current.
 */
import { error } from '@/foundation/logs/errors';
import { connectionErrorTitle } from '@/foundation/logs/errorTitles';
import { isNotFound } from '@/foundation/logs/ServerError';
import { AnswerSheet } from '../archetypes/AnswerSheet';
import { TextSheetContent } from './TextSheetContent';

interface State {
  code: string;
  loading: boolean;
  problem: string | null;
}

/** Takes a code that somebody was told, and answers with what the server knows by it. */
export abstract class CodeSheet<P, Found> extends AnswerSheet<P, void, Found, State> {
  override state: State = { code: '', loading: false, problem: null };

  abstract about(): { title: string; placeholder: string; confirmTitle: string; unknown: string; testID: string };
  protected abstract find(code: string): Promise<Found>;

  protected override opened() {
    // What was looked up before is no answer to the new question.
    this.turn('lookup');
    this.setState({ code: '', loading: false, problem: null });
  }

  protected override look() {
    const { title, testID } = this.about();
    return { snapPoints: [230], label: title, testID };
  }

  handleOnPressContinue = async () => {
    const code = this.state.code.trim();
    // The keyboard and the button both lead here, so a second press during a lookup is dropped, as
    // is a code of nothing but blanks.
    if (!code || this.state.loading) return;
    const current = this.turn('lookup');
    this.setState({ loading: true, problem: null });
    try {
      const found = await this.find(code);
      if (current()) this.answer(found);
    } catch (failure) {
      const { testID, unknown } = this.about();
      error(`CodeSheet/${testID}`, failure);
      // A failure is logged even when it comes too late to be shown. An unknown code gets the
      // subclass's own wording, other failures a connection title.
      if (current()) this.setState({ problem: isNotFound(failure) ? unknown : connectionErrorTitle(failure) });
    }
    // Checked again, so that an outdated lookup does not end the loading state of a newer one.
    if (current()) this.setState({ loading: false });
  };

  protected override content() {
    const { code, loading, problem } = this.state;
    const { title, placeholder, confirmTitle, testID } = this.about();
    return (
      <TextSheetContent
        title={title}
        placeholder={placeholder}
        value={code}
        onChangeText={text => this.setState({ code: text, problem: null })}
        onSubmitEditing={this.handleOnPressContinue}
        autoCapitalize="characters"
        autoCorrect={false}
        maxLength={40}
        confirmTitle={confirmTitle}
        onConfirm={this.handleOnPressContinue}
        loading={loading}
        problem={problem}
        testIDPrefix={testID}
      />
    );
  }
}
