/*
 * Turns the troubles of the outbox into one card at a time and carries the answer back. Each
 * change in the outbox copies its troubles into the state, and `render` picks a card for the
 * guest, one for several silent printers or one for a single trouble. The buttons call `retry` or
 * `dismiss` of the outbox, while putting a card aside as staff only hides it here. Troubles are
 * compared by identity, so one that arrives as a new object is shown again although its
 * predecessor was put aside.
 */
import { dayDifference, formatDateDayHour, formatDateHour } from '@/foundation/format/dates';
import { nowInShop, shownInShop } from '@/foundation/format/shopDays';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { printer } from '@/foundation/texts/printers/printer';
import { sumOf } from '@/models/amounts';
import { facesCustomer } from '@/shell/session/station';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import TroubleCard from '@/ui/dialogs/TroubleCard';
import { outbox, type PrintTrouble } from './queue/Outbox';

const texts = textsOf(printer);

interface State {
  troubles: readonly PrintTrouble[];
  /** Put aside by the person; another document for the same printer brings its message back. */
  aside: readonly PrintTrouble[];
  /**
   * The trouble whose answer is being carried out. For a card about several printers the first of
   * them stands for all.
   */
  busy: PrintTrouble | null;
}

interface Message {
  title: string;
  text: string;
  /** The buttons for `retry` and `dismiss`, and which of them mostly puts things right. */
  retry: string;
  /**
   * With null the card has no such button.
   */
  dismiss: string | null;
  main: 'retry' | 'dismiss';
}

/**
 * With five dishes the text names the first three and ends in an ellipsis.
 */
const SHOWN_DISHES = 3;

/**
 * Fifteen seconds, counted from a change in the outbox.
 */
const GUEST_MS = 15_000;

/** What a guest wanted on paper herself. Of what the kitchen misses, the cloud tells the team. */
function receiptsOf(trouble: PrintTrouble): PrintTrouble[] {
  // Of one kitchen ticket and one receipt, a copy of the trouble with just the receipt remains, so
  // dismissing it names no ticket. A shut drawer or tickets alone give an empty list, which
  // flatMap drops.
  const jobs = trouble.paper === 'shut' ? [] : trouble.jobs.filter(({ ticket }) => !ticket);
  return jobs.length ? [{ ...trouble, jobs }] : [];
}

/** What the printers have not received, and since when: the kitchen may have been told by now. */
function describeWaiting(troubles: readonly PrintTrouble[]) {
  const count = sumOf(troubles, trouble => trouble.count);
  // The oldest trouble sets the time. The list must not be empty, as the minimum of nothing is
  // Infinity and no valid date; the callers see to that.
  const since = shownInShop(new Date(Math.min(...troubles.map(trouble => trouble.since))));
  const dishes = troubles.flatMap(trouble => trouble.dishes ?? []);
  const named = dishes.slice(0, SHOWN_DISHES).map(({ quantity, name }) => `${quantity} ${name}`);
  const documents = count === 1 ? texts.printer_one_document : fillText(texts.printer_several_documents, { count });
  // Dishes are named only if every trouble has some. Otherwise those without would go unmentioned,
  // so the number of documents speaks for all.
  const what = troubles.every(trouble => trouble.dishes?.length)
    ? `${named.join(', ')}${dishes.length > SHOWN_DISHES ? ' …' : ''}`
    : documents;
  // Both sides are taken in the shop's time; a document from another day gets its day along with
  // the hour.
  const isToday = dayDifference(since, nowInShop()) === 0;
  return fillText(texts.printer_trouble_waits, {
    time: isToday ? formatDateHour(since) : formatDateDayHour(since),
    what,
  });
}

/**
 * Keyed by the state of the paper, plus `late`, which takes precedence over it. These are
 * functions because some texts depend on the trouble.
 */
const messages: Record<PrintTrouble['paper'] | 'late', (trouble: PrintTrouble) => Message> = {
  none: trouble => ({
    title: texts.printer_trouble_none,
    text: describeWaiting([trouble]),
    retry: texts.word_retry,
    dismiss: texts.printer_do_not_print,
    main: 'retry',
  }),
  late: trouble => ({
    title: texts.printer_trouble_late,
    text: describeWaiting([trouble]),
    retry: texts.word_print,
    dismiss: texts.printer_do_not_print,
    main: 'retry',
  }),
  held: () => ({
    title: texts.printer_trouble_held,
    text: texts.printer_trouble_held_text,
    retry: texts.printer_print_again,
    dismiss: texts.printer_came_out,
    main: 'dismiss',
  }),
  // Offers the same answers as `held`, but here printing again is the main one.
  unsure: () => ({
    title: texts.printer_trouble_unsure,
    text: texts.printer_trouble_unsure_text,
    retry: texts.printer_print_again,
    dismiss: texts.printer_came_out,
    main: 'retry',
  }),
  shut: () => ({
    title: texts.printer_trouble_shut,
    text: texts.printer_trouble_shut_text,
    retry: texts.printer_open_drawer,
    dismiss: null,
    main: 'retry',
  }),
};

/** Says over any screen which printer has not done its work, while selling goes on. */
class PrintTroubleComponent extends ManagedComponent<object, State> {
  override state: State = { troubles: outbox.getTroubles(), aside: [], busy: null };
  /**
   * Watching starts with construction, right after the first troubles are read, and the returned
   * function ends it on unmount.
   */
  private stop = outbox.watch(() => {
    this.setState({ troubles: outbox.getTroubles() });
    // The next guest wants neither this message nor the receipt.
    if (facesCustomer()) this.later(GUEST_MS, this.handleOnGuestGone(outbox.getTroubles()));
  });

  override componentWillUnmount() {
    this.stop();
    super.componentWillUnmount();
  }

  /**
   * Marks the trouble for either answer, though only the retry button shows that it is busy.
   */
  private async settle(trouble: PrintTrouble, work: (trouble: PrintTrouble) => Promise<void>) {
    this.setState({ busy: trouble });
    await work(trouble);
    this.setState({ busy: null });
  }

  /**
   * Builds on the state at the time of the update, so two calls in quick succession both count.
   */
  private putAside = (...troubles: PrintTrouble[]) =>
    this.setState(({ aside }) => ({ aside: [...aside, ...troubles] }));

  /**
   * Fixes the list when the handler is made. The timer and the card therefore dismiss the receipts
   * known at that moment, not those of a later guest, and leave kitchen tickets in the outbox.
   */
  private handleOnGuestGone = (troubles: readonly PrintTrouble[]) => () => {
    for (const receipts of troubles.flatMap(receiptsOf)) void outbox.dismiss(receipts);
  };

  private renderForGuest(troubles: readonly PrintTrouble[]) {
    if (!troubles.some(trouble => receiptsOf(trouble).length)) return null;
    return (
      <TroubleCard
        icon="receipt-text-outline"
        title={texts.printer_guest_receipt}
        text={texts.printer_guest_receipt_text}
        ways={[]}
        onPressAside={this.handleOnGuestGone(troubles)}
        testID="print-trouble"
      />
    );
  }

  /** Those that are simply away, as when the network has taken them along: one word for all. */
  private renderSilent(troubles: readonly PrintTrouble[]) {
    // Two troubles of one printer name it once, and then the title for a single printer is used.
    const names = [...new Set(troubles.map(({ name }) => name || texts.printer_trouble_printer))];
    const waiting = troubles.filter(({ paper }) => paper === 'none');
    const lines = [
      troubles.length > waiting.length && texts.printer_trouble_shut,
      waiting.length > 0 && describeWaiting(waiting),
    ];
    const [first] = troubles;
    // All printers are tried at the same time, and the card stays busy until the last has
    // answered. `outbox.retry` is passed without its object, so it has to work without `this`.
    const retryAll = async () => void (await Promise.all(troubles.map(outbox.retry)));
    return (
      <TroubleCard
        icon="printer-alert"
        title={
          names.length > 1
            ? fillText(texts.printer_trouble_several, { names: names.join(', ') })
            : fillText(texts.printer_trouble_none, { name: names[0] })
        }
        text={lines.filter(Boolean).join('\n')}
        ways={[
          {
            title: texts.printer_do_not_print,
            onPress: () => {
              // Hides the whole card at once, shut drawers included; only the waiting documents
              // are dismissed.
              this.putAside(...troubles);
              for (const trouble of waiting) outbox.dismiss(trouble);
            },
            testID: 'print-trouble-dismiss',
          },
          {
            title: texts.word_retry,
            isMain: true,
            isBusy: this.state.busy === first,
            onPress: () => this.settle(first, retryAll),
            testID: 'print-trouble-retry',
          },
        ]}
        onPressAside={() => this.putAside(...troubles)}
        testID="print-trouble"
      />
    );
  }

  renderTrouble = (trouble: PrintTrouble) => {
    const { line, name, paper, isLate } = trouble;
    const message = messages[isLate ? 'late' : paper](trouble);
    // A missing title gives an empty list, which flatMap drops: a shut drawer ends up with one
    // button. The caller orders the two so that the main one comes last.
    const way = (act: 'retry' | 'dismiss') => {
      const title = message[act];
      if (!title) return [];
      return {
        title,
        isMain: act === message.main,
        isBusy: act === 'retry' && this.state.busy === trouble,
        onPress: () => this.settle(trouble, outbox[act]),
        testID: `print-trouble-${act}`,
      };
    };
    return (
      <TroubleCard
        key={`${line} ${paper}`}
        icon="printer-alert"
        title={fillText(message.title, { name: name || texts.printer_trouble_printer })}
        text={message.text}
        ways={(message.main === 'retry' ? (['dismiss', 'retry'] as const) : (['retry', 'dismiss'] as const)).flatMap(
          way,
        )}
        onPressAside={() => this.putAside(trouble)}
        testID="print-trouble"
      />
    );
  };

  /** One card at a time: first what somebody has to look at. */
  override render() {
    const { troubles, aside } = this.state;
    if (facesCustomer()) return this.renderForGuest(troubles);
    const open = troubles.filter(trouble => !aside.includes(trouble));
    // What may or may not have come out on paper goes before the rest; otherwise the first open
    // trouble has its turn.
    const asking = open.find(({ paper }) => paper === 'held' || paper === 'unsure') ?? open[0];
    if (!asking) return null;
    // Given `none`, `shut` and `held`, the held one gets its own card first. Once that is put
    // aside, the other two share a card, and a silent one left alone is shown singly. A late
    // document never joins them, as its button prints instead of retrying.
    const silent = open.filter(({ paper, isLate }) => (paper === 'none' && !isLate) || paper === 'shut');
    return silent.includes(asking) && silent.length > 1 ? this.renderSilent(silent) : this.renderTrouble(asking);
  }
}

export default withAppearance(PrintTroubleComponent);
