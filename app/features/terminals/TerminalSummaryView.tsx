/*
 * Shows one card terminal and lets this device adopt it, remove it or tie it to a USB cable. The
 * terminal arrives serialized in the route; begin() unpacks it, and fetch() asks the server for
 * the record with the same id after reading which terminal this device uses by default. That
 * default lives in the state as defaultId, which the switch, the removal and use() share. Picking
 * a cable takes two steps: the attached devices are listed in a sheet, then the pressed one is
 * saved as the terminal's reference and announced with TERMINAL_CHANGED.
 */
import React from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import { TerminalsApi } from '@/api/terminals';
import { keepDefaultTerminal, readDefaultTerminalId } from '@/features/checkout/charge/defaultTerminal';
import { getBatchHour, keepsBatches } from '@/features/payments/batches/batchRules';
import { usbSerialListTitle } from '@/foundation/captions/usbDevices';
import { EventAction, EventManager, EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import { type Owner, session } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { terminalSettings } from '@/foundation/texts/terminals/terminalSettings';
import {
  type ProcessorTerminal,
  type ProcessorTerminalSerialized,
  TerminalProcessingStrategy,
  TerminalType,
} from '@/models/payments/ProcessorTerminal';
import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import { device } from '@/platform/device';
import type { SerialDevice } from '@/platform/usb/contract';
import { UsbManager } from '@/platform/usb/UsbManager';
import { hasProfessionalLauncherPermission } from '@/shell/launcher/launcherPolicy';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import ActionSheet from '@/ui/archetypes/ActionSheet';
import { RecordSummary } from '@/ui/archetypes/RecordSummary';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import FactRow from '@/ui/lists/FactRow';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import SwitchRowComponent from '@/ui/lists/SwitchRowComponent';
import Section from '@/ui/parts/Section';
import { canManageTerminals } from './merchantRights';
import { isBoundHere, isReader } from './terminalChoice';

const texts = textsOf(terminalSettings);

interface Params {
  terminalSerialized: ProcessorTerminalSerialized;
}

/** Its two numbers find the cable again after it was pulled out, unless another one has the same. */
const referenceOf = ({ deviceId, vendorId, productId }: SerialDevice, attached: readonly SerialDevice[]) => {
  // The list includes the cable itself, so a length of 1 means that no other attached one has the
  // same pair. With a single cable of vendor 12 and product 34 the result is "USB:12:34"; with two
  // of them, each gets "USB:" and its own deviceId, since the pair could not tell them apart.
  const alike = attached.filter(one => one.vendorId === vendorId && one.productId === productId);
  return alike.length === 1 ? `USB:${vendorId}:${productId}` : `USB:${deviceId}`;
};

/** When its payments are settled. */
function describeSettling(terminal: ProcessorTerminal) {
  // This has to come first: a terminal that keeps no batches has no hour to speak of, nor anything
  // to settle by hand.
  if (!keepsBatches(terminal)) return texts.terminals_settles_itself;
  // The hour only decides which text is chosen. What is shown is batchHour as it was stored,
  // trimmed, so "22:00 " is shown as "22:00". The assertion relies on getBatchHour giving nothing
  // when batchHour is missing.
  return getBatchHour(terminal)
    ? texts.terminals_settles_at.replace('%hour%', terminal.batchHour!.trim())
    : texts.terminals_settles_by_hand;
}

/** One card terminal, as its processor has set it up, and whether this device uses it. */
class TerminalSummaryView extends RecordSummary<ProcessorTerminal, ScreenProps<Params>, { defaultId: number | null }> {
  /**
   * Points to the sheet that render() puts beside the page; the search for cables opens it through
   * this.
   */
  private cables = React.createRef<InstanceType<typeof ActionSheet>>();

  about() {
    return {
      name: 'TerminalSummaryView',
      title: texts.terminals_one,
      testID: 'terminal-summary',
      event: 'TERMINAL_CHANGED',
      key: 'terminal',
    } as const;
  }

  /**
   * Null when the route brings no terminal. fetch() calls this again for the id, so it must keep
   * giving the terminal of the route and not the one loaded since.
   */
  protected override begin() {
    return this.props.route.params?.terminalSerialized?.deserialize() ?? null;
  }
  /**
   * Until fetch() has read the stored choice, no terminal that has an id counts as the default.
   */
  protected override extra() {
    return { defaultId: null };
  }

  /**
   * The default is read and set before the request, so the switch can show the stored choice even
   * if the server then fails to answer.
   */
  async fetch({ userId, businessId }: Owner) {
    this.setState({ defaultId: await readDefaultTerminalId() });
    return ConnectionManager.getInstance(TerminalsApi).retrieveTerminal(userId, businessId, this.begin()?.id ?? null);
  }

  protected override canAct() {
    return canManageTerminals();
  }

  /**
   * The form gets the terminal serialized, in the same parameter by which this page received its
   * own.
   */
  protected override openForm(terminal: ProcessorTerminal) {
    navigate(this.props.navigation, Screens.TERMINAL_DETAIL, { terminalSerialized: terminal.getSerialized() });
  }

  /** Those of the card processor it takes away itself. */
  protected override actions(terminal: ProcessorTerminal) {
    // An empty list means that no removal is offered, whatever the person's rights are.
    if (!isReader(terminal)) return [];
    return [
      {
        title: texts.terminals_remove,
        icon: 'trash-can-outline',
        destructive: true,
        ask: texts.terminals_remove_question,
        // The server comes first: if it refuses, the error leaves this function before the stored
        // default is touched, and the device goes on using the terminal.
        remove: async ({ userId, businessId }: Owner) => {
          await ConnectionManager.getInstance(TerminalsApi).deleteTerminal(userId, businessId, terminal.id);
          // Without this the device would keep the id of a terminal that is gone as its default.
          // Another terminal's id is left alone: removing 5 while 3 is the default changes nothing
          // here.
          if (terminal.id === this.state.defaultId) await keepDefaultTerminal(null);
        },
      },
    ];
  }

  /**
   * The state changes before anything is stored, so the switch follows the finger at once. Null
   * clears the choice; since one id is kept, choosing a terminal also replaces the one chosen
   * before.
   */
  private use = (terminal: ProcessorTerminal | null) => {
    this.setState({ defaultId: terminal?.id ?? null });
    this.act('TerminalSummaryView/use', () => keepDefaultTerminal(terminal));
  };

  // The cable ------------------------------------------------------------------------------------------------------------

  handleOnPressFindUsbReference = (terminal: ProcessorTerminal) => {
    // Cables are looked for on Android only; elsewhere the person gets a message and nothing is
    // listed.
    if (device.profile().platform !== 'android')
      return this.dialogComponent.current?.present({ title: texts.terminal_usb_empty_text });
    // The first function gathers titles and references, the second gets them as `cables` and
    // presents them.
    return this.act(
      'TerminalSummaryView/handleOnPressFindUsbReference',
      async () => {
        const usb = UsbManager.getInstance();
        const attached = await usb.listDevices();
        // The host's list only helps to word the titles. If it can't be read, the failure is
        // logged and an empty list takes its place, so the cables can still be chosen.
        const hosts = await usb.listHostDevicesWithEndpoints().catch(failure => {
          error('TerminalSummaryView/handleOnPressFindUsbReference/host', failure);
          return [];
        });
        // Each cable is compared with the whole list, as referenceOf must know whether another one
        // has the same numbers.
        return attached.map(one => ({ title: usbSerialListTitle(one, hosts), reference: referenceOf(one, attached) }));
      },
      cables => {
        // Logged before the check for an empty list, so a search that found nothing leaves a count
        // of 0.
        opsLog(LogAction.HARDWARE, 'terminal_summary_find_usb', { count: cables.length });
        const { terminal_usb_empty_title, terminal_usb_empty_text, terminal_usb_find } = texts;
        if (!cables.length)
          return this.dialogComponent.current?.present({
            title: `${terminal_usb_empty_title}. ${terminal_usb_empty_text}`,
          });
        // The stored reference is trimmed and put in capitals before it is compared, so "
        // usb:12:34" still marks the cable "USB:12:34" as selected. A terminal without a reference
        // marks none.
        return this.cables.current?.present({
          title: terminal_usb_find,
          actions: cables.map(({ title, reference }) => ({
            title,
            icon: 'usb',
            selected: reference === terminal.reference?.trim().toUpperCase(),
            // The terminal is the one whose row was pressed, so the reference is saved for it even
            // if the page has loaded a newer copy meanwhile.
            onPress: () => this.handleOnPressUsbDevice(terminal, reference),
          })),
        });
      },
    );
  };

  /**
   * Saves the chosen cable on the server. The page doesn't change its own copy here: the terminal
   * that comes back is handed on in the event.
   */
  private handleOnPressUsbDevice({ id }: ProcessorTerminal, reference: string) {
    // With nobody signed in both ids become null, and the request is made with them.
    const { userId = null, businessId = null } = session().getOwner() ?? {};
    this.act(
      'TerminalSummaryView/handleOnPressUsbDevice',
      () => ConnectionManager.getInstance(TerminalsApi).updateTerminalReference(userId, businessId, id, reference),
      terminal => {
        // This runs with the server's answer, so the log tells of references that were saved and
        // not of mere attempts.
        opsLog(LogAction.HARDWARE, 'terminal_summary_update_usb_reference', { terminalId: id, reference });
        // The event has the name that about() gives for this page, and it carries the updated
        // terminal, so listeners need not load it again.
        const { TERMINAL_CHANGED } = EventType;
        EventManager.getInstance().dispatchEvent(TERMINAL_CHANGED, { action: EventAction.UPDATE, terminal });
      },
    );
  }

  private openBatches = ({ id }: ProcessorTerminal) =>
    navigate(this.props.navigation, Screens.BATCH_HISTORY_LIST, { terminalId: id! });

  /**
   * The sheet stands outside whatever the base class draws, so it doesn't depend on which sections
   * are shown.
   */
  override render() {
    return (
      <>
        {super.render()}
        <ActionSheet ref={this.cables} testID="terminal-summary-cable" />
      </>
    );
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  /** A terminal that runs Tandrel itself leaves nothing to choose. */
  private renderUse(terminal: ProcessorTerminal) {
    // This row has no onPress: it only states the fact. The switch is for terminals other than the
    // one this device is.
    if (isBoundHere(terminal))
      return <OptionRowComponent icon="link-variant" title={texts.terminals_bound} testID="terminal-summary-bound" />;
    // The switch compares ids, not objects, so it stays right when fetch() brings a new copy. If 3
    // is the default and this is 5, it is off; turning it on makes 5 the default, and turning it
    // off again leaves none, not 3.
    return (
      <SwitchRowComponent
        title={texts.terminals_use}
        subtitle={texts.terminals_choose_text}
        active={terminal.id === this.state.defaultId}
        onChange={isUsed => this.use(isUsed ? terminal : null)}
        testID="terminal-summary-use"
      />
    );
  }

  /**
   * Builds the page anew from the terminal and the state: its facts, then its use on this device,
   * then how it settles. Parts that don't apply become false or null, which React leaves out.
   */
  sections(terminal: ProcessorTerminal) {
    const { name, id, model, serialNumber, tid, partNumber, processingStrategy } = terminal;
    const mid = ApplicationManager.getInstance().getProcessorMerchantMid(terminal);
    // The order here is the order on the page. A fact without a value gets no row, and the label
    // serves as the React key, so no two labels may be equal.
    const facts = [
      [texts.terminals_model, model],
      [texts.terminals_serial, serialNumber],
      [texts.terminals_part, partNumber],
      [texts.terminals_tid, tid],
      [texts.terminals_mid, mid],
    ] as const;
    // Both must hold: the terminal has batches at all, and this person may open them in the
    // launcher.
    const mayOpenBatches =
      keepsBatches(terminal) && hasProfessionalLauncherPermission(BusinessRolePermissionsEnum.LAUNCHER_BATCHES);
    // A terminal without a name is shown by its id, such as "#12". The middle section needs a
    // terminal that is bound here or can be used as a reader, and within it the cable row is for
    // AZUL_STANDALONE alone. An approval row appears for the strategies HOST and TERMINAL; with
    // any other value there is none.
    return [
      {
        side: true,
        body: (
          <Section>
            <FactRow label={texts.terminals_name} value={name ?? `#${id}`} strong />
            {facts.map(([label, value]) => value && <FactRow key={label} label={label} value={value} />)}
          </Section>
        ),
      },
      {
        body: (isBoundHere(terminal) || isReader(terminal)) && (
          <Section title={texts.terminals_here}>
            {this.renderUse(terminal)}
            {terminal.type === TerminalType.AZUL_STANDALONE && (
              <OptionRowComponent
                title={texts.terminal_usb}
                subtitle={terminal.reference || texts.terminal_usb_find}
                onPress={() => this.handleOnPressFindUsbReference(terminal)}
                testID="terminal-summary-usb"
              />
            )}
          </Section>
        ),
      },
      {
        body: (
          <Section title={texts.terminals_settling}>
            <FactRow label={texts.terminals_settles} value={describeSettling(terminal)} />
            {processingStrategy === TerminalProcessingStrategy.HOST && (
              <FactRow label={texts.terminals_approval} value={texts.terminals_approval_host} />
            )}
            {processingStrategy === TerminalProcessingStrategy.TERMINAL && (
              <FactRow label={texts.terminals_approval} value={texts.terminals_approval_terminal} />
            )}
            {mayOpenBatches && (
              <OptionRowComponent
                icon="credit-card-outline"
                title={texts.terminals_batches}
                onPress={() => this.openBatches(terminal)}
                testID="terminal-summary-batches"
              />
            )}
          </Section>
        ),
      },
    ];
  }
}

export default withAppearance(TerminalSummaryView);
