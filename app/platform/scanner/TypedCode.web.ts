import type { ScannerListener } from './contract';

/** Nobody types three characters and Enter with less than this between any two of them. */
const GAP_MS = 50;
const SHORTEST = 3;

const TEXT_FIELDS = 'textarea, input:not([type=checkbox], [type=radio], [type=button], [type=submit], [type=file])';
/** Fields that take each character for a key of a keypad, so that none can be taken back. */
const KEYPADS = '[data-keypad]';

type TextField = HTMLInputElement | HTMLTextAreaElement;

/** Writes as a person would, so that whoever owns the field hears of it. */
function write(field: TextField, text: string) {
  Object.getOwnPropertyDescriptor(Object.getPrototypeOf(field), 'value')?.set?.call(field, text);
  field.dispatchEvent(new Event('input', { bubbles: true }));
}

/**
 * Tells the codes of a scanner, typed within a moment and ended with Enter, from the typing of people. A code presses no
 * button and no key of a keypad: such keys wait a moment, until it is certain who has sent them. In text fields people see
 * every character at once, and what a code has left there is taken back.
 */
export class TypedCode {
  private text = '';
  private lastAt = Number.NEGATIVE_INFINITY;
  private field: { element: TextField; before: string } | null = null;
  private held: KeyboardEvent[] = [];
  private timer?: ReturnType<typeof setTimeout>;

  constructor(private readonly listener: ScannerListener) {}

  handle = (event: KeyboardEvent) => {
    const { key, timeStamp, target } = event;
    // What is given back below comes by here once more; capital letters come with a Shift of their own.
    if (!event.isTrusted || key === 'Shift') return;
    const isFast = timeStamp - this.lastAt < GAP_MS;
    this.lastAt = timeStamp;
    if (!isFast) this.begin(target);
    const isCommand = event.ctrlKey || event.metaKey || event.altKey || event.repeat || event.isComposing;
    if (key.length === 1 && !isCommand) this.take(event);
    else if (key === 'Enter' && this.text.length >= SHORTEST && !this.isPassword()) this.finish(event);
    else this.begin(target);
  };

  private begin(target: EventTarget | null) {
    this.giveBack();
    this.text = '';
    const isField = target instanceof Element && target.matches(TEXT_FIELDS) && !target.matches(KEYPADS);
    this.field = isField ? { element: target as TextField, before: (target as TextField).value } : null;
  }

  private take(event: KeyboardEvent) {
    // A single space presses the button that has the focus.
    if (!this.text && event.key === ' ') return;
    // Tab or Enter may have led into this field a moment ago.
    if (!this.text) this.begin(event.target);
    this.text += event.key;
    if (this.field) return;
    event.preventDefault();
    event.stopImmediatePropagation();
    this.held.push(event);
    clearTimeout(this.timer);
    this.timer = setTimeout(this.giveBack, GAP_MS);
  }

  /** Password managers type as fast as scanners do. */
  private isPassword() {
    return this.field?.element.type === 'password';
  }

  private finish(event: KeyboardEvent) {
    const { text, field, listener } = this;
    event.preventDefault();
    event.stopImmediatePropagation();
    this.held = [];
    this.text = '';
    if (!listener.isWanted()) return;
    if (field) write(field.element, field.before);
    listener.onCode(text);
  }

  /** A person has typed these after all. */
  private giveBack = () => {
    clearTimeout(this.timer);
    for (const { key, code, target } of this.held.splice(0)) {
      if (target instanceof Element && target.matches(KEYPADS)) document.execCommand('insertText', false, key);
      else target?.dispatchEvent(new KeyboardEvent('keydown', { key, code, bubbles: true, cancelable: true }));
    }
  };
}
