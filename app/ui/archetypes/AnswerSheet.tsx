import { SheetComponent } from '../sheets/SheetComponent';

/**
 * A sheet that answers once or not at all. Confirming checks, closes and then calls back; any other closing calls
 * nobody, and an answer that comes too late reaches nobody.
 */
export abstract class AnswerSheet<P = {}, Params = void, Answer = void, S = {}> extends SheetComponent<P, Params, S> {
  private question: { onAnswer?: (answer: Answer) => void; checking?: boolean } | null = null;

  override present(params: Params, onAnswer?: (answer: Answer) => void) {
    this.question = { onAnswer };
    super.present(params);
  }

  /** May show what is wrong and refuse; the sheet then stays open. */
  protected accepts(_answer: Answer): boolean | Promise<boolean> {
    return true;
  }

  protected async answer(answer: Answer) {
    const { question } = this;
    if (!question || question.checking) return;
    question.checking = true;
    let accepted = false;
    try {
      const verdict = this.accepts(answer);
      accepted = typeof verdict === 'boolean' ? verdict : await verdict;
    } finally {
      question.checking = false;
    }
    if (!accepted || this.question !== question || !this.sheet.current?.isOpen) return;
    this.question = null;
    this.dismiss();
    question.onAnswer?.(answer);
  }
}
