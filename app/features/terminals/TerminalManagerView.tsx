/*
 * Manages the terminals of the current owner and the one this device uses by default. fetch stores
 * fresh merchants in the ApplicationManager, works out the default and returns the terminals held
 * there. The header shows that default and opens the selector sheet, whose answer is put into
 * state and then kept. Rows lead to the summary of a terminal, and the add button leads to the
 * terminal form or, when there is no account yet, to the merchant screen.
 */
import React from 'react';
import { View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { TerminalsApi } from '@/api/terminals';
import { keepDefaultTerminal, readDefaultTerminalId } from '@/features/checkout/charge/defaultTerminal';
import { EventType } from '@/foundation/EventManager';
import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { merchants } from '@/foundation/texts/payments/merchants';
import { terminalSettings } from '@/foundation/texts/terminals/terminalSettings';
import type { ProcessorTerminal } from '@/models/payments/ProcessorTerminal';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen } from '@/shell/navigation/screenFiles';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import IconButton from '@/ui/controls/IconButton';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import Section from '@/ui/parts/Section';
import DeviceInformationDialogComponent from './DeviceInformationDialogComponent';
import { canAddTerminals, canConfigureCardMerchant } from './merchantRights';
import TerminalListSelectorComponent from './TerminalListSelectorComponent';
import TerminalRowComponent from './TerminalRowComponent';
import { isBoundHere, isReader } from './terminalChoice';

const texts = textsOf(merchants, terminalSettings);

const app = () => ApplicationManager.getInstance();

/** The card terminals of the business, and which of them this device uses. */
class TerminalManagerView extends RecordList<ProcessorTerminal, ScreenProps, { defaultId: number | null }> {
  /**
   * Filled once renderBoard has mounted the sheet and the dialog; until then current is null,
   * which is why both are called with a question mark.
   */
  private chooser = React.createRef<InstanceType<typeof TerminalListSelectorComponent>>();
  private information = React.createRef<InstanceType<typeof DeviceInformationDialogComponent>>();

  /**
   * The label of the add button follows the same test as open, so it names the screen to which the
   * press really leads.
   */
  about() {
    return {
      name: 'TerminalManagerView',
      title: texts.terminals_title,
      testID: 'terminal-manager',
      empty: texts.terminals_empty,
      emptyText: texts.terminals_empty_text,
      icon: 'point-of-sale',
      add: this.isWithoutAccount() ? texts.merchant_title : texts.terminals_add,
      event: 'TERMINAL_CHANGED',
      key: 'terminal',
    } as const;
  }

  /**
   * No default is known until fetch has looked it up, so the header cannot mark one before then.
   */
  protected override extra() {
    return { defaultId: null };
  }

  override componentDidMount() {
    super.componentDidMount();
    // A changed merchant can bring other terminals with it, and the event named in about covers
    // only the terminals themselves.
    this.listen(EventType.MERCHANT_CHANGED, () => this.pages.load('refresh'));
  }

  /** The rest of the application sees the terminals anew, too. */
  async fetch({ userId, businessId }: Owner) {
    // The merchants have to be stored before the terminals are read at the end, because the list
    // comes from the ApplicationManager and not from this reply directly.
    app().setMerchants(await ConnectionManager.getInstance(TerminalsApi).retrieveMerchants(userId, businessId));
    const bound = await app().getBindedTerminal();
    // A terminal bound to this device takes precedence. The kept default is read only when none is
    // bound.
    this.setState({ defaultId: bound?.id ?? (await readDefaultTerminalId()) });
    return app().getTerminals();
  }

  /** Terminals come with an account at a processor, which she may open first. */
  private isWithoutAccount() {
    // True only if there is no merchant yet, the user may set one up and the merchant screen can
    // be opened. If one of these fails, the add button keeps its ordinary meaning.
    return !app().getMerchants().length && canConfigureCardMerchant() && canOpen(Screens.MERCHANT_MANAGER);
  }

  protected override canAdd() {
    // Someone who may not add terminals still gets the button when it leads to opening an account.
    return canAddTerminals() || this.isWithoutAccount();
  }

  row(terminal: ProcessorTerminal) {
    // If the summary cannot be opened, the row gets no handler and TerminalRowComponent passes
    // none on.
    const onPress = canOpen(Screens.TERMINAL_SUMMARY) ? this.press : undefined;
    return new TerminalRowComponent({ terminal, onPress, testID: 'terminal-manager-terminal' });
  }

  /**
   * Null comes from the add button. The missing account is tested before the form, since a
   * terminal needs a merchant to belong to.
   */
  open(terminal: ProcessorTerminal | null) {
    const { navigation } = this.props;
    opsLog(LogAction.HARDWARE, terminal ? 'handleonpressterminal' : 'handleonpressadd', { id: terminal?.id ?? null });
    if (terminal) navigate(navigation, Screens.TERMINAL_SUMMARY, { terminalSerialized: terminal.getSerialized() });
    else if (this.isWithoutAccount()) navigate(navigation, Screens.MERCHANT_MANAGER);
    else navigate(navigation, Screens.TERMINAL_DETAIL, {});
  }

  protected override day() {
    // The heading sets the full list apart from the section for this device, so a list of one or
    // none goes without it.
    return (this.pages.items?.length ?? 0) > 1 ? texts.terminals_all : '';
  }

  // The one of this device -----------------------------------------------------------------------------------------------

  private present = () => this.chooser.current?.present();

  /**
   * State changes before the choice is stored, so the header shows it without waiting. A null
   * terminal clears the mark and is passed on to keepDefaultTerminal as well.
   */
  handleOnSelectDefaultTerminal = async (terminal: ProcessorTerminal | null) => {
    opsLog(LogAction.HARDWARE, 'handleonselectdefaultterminal', { id: terminal?.id ?? null });
    this.setState({ defaultId: terminal?.id ?? null });
    await keepDefaultTerminal(terminal);
  };

  /** Whoever has a single terminal has nothing to choose. */
  protected override header() {
    const { items } = this.pages;
    // Items are absent until the first load, and that is treated like too short a list.
    if (!items || items.length < 2) return null;
    // A default that is no longer in the list is not found, and the row then invites the user to
    // choose again.
    const chosen = items.find(({ id }) => id === this.state.defaultId);
    const isBound = !!chosen && isBoundHere(chosen);
    // Without a bound terminal the section needs at least one reader to offer. Two terminals that
    // are neither bound here nor readers therefore give no header at all.
    if (!isBound && !items.some(isReader)) return null;
    // A bound terminal is displayed without a press handler, so it cannot be swapped from here.
    // Otherwise a press opens the sheet.
    return (
      <View style={this.theme.tablet_center}>
        <Section title={texts.terminals_own}>
          <OptionRowComponent
            icon={chosen ? 'credit-card-wireless-outline' : 'selection'}
            title={chosen ? (chosen.name ?? `#${chosen.id}`) : texts.terminals_choose}
            subtitle={isBound ? texts.terminals_bound : chosen ? undefined : texts.terminals_choose_text}
            onPress={isBound ? undefined : this.present}
            testID="terminal-manager-default"
          />
        </Section>
      </View>
    );
  }

  protected override buttons() {
    return (
      <IconButton
        icon="information-outline"
        label={texts.terminals_information}
        accent
        onPress={() => this.information.current?.present()}
        testID="terminal-manager-show-information"
      />
    );
  }

  /**
   * The sheet and the dialog are mounted beside the list from the start and stay closed until
   * present is called through their refs.
   */
  override renderBoard() {
    return (
      <>
        {super.renderBoard()}
        <TerminalListSelectorComponent
          ref={this.chooser}
          behavior="default-terminal"
          onPress={this.handleOnSelectDefaultTerminal}
          navigation={this.props.navigation}
          testID="terminal-manager-select-default-terminal"
        />
        <DeviceInformationDialogComponent ref={this.information} />
      </>
    );
  }
}

export default withAppearance(TerminalManagerView);
