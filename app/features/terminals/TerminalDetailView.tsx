/*
 * Adds a card terminal or edits a known one. begin supplies the record, either from the route
 * params or blank with the merchant filled in where there is no choice. fields shows the inputs
 * that suit the chosen kind, and save creates or updates depending on whether the record is new.
 * After a creation the form gives way to the summary of the new terminal; otherwise it just goes
 * back.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { once } from '@/api/core/once';
import { TerminalsApi } from '@/api/terminals';
import { getPrettyProcessorProvider } from '@/foundation/captions/documentAttributes';
import { EventAction } from '@/foundation/EventManager';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { terminalSettings } from '@/foundation/texts/terminals/terminalSettings';
import { ProcessorTerminal, type ProcessorTerminalSerialized, TerminalType } from '@/models/payments/ProcessorTerminal';
import { leaveFor } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import ChoiceField from '@/ui/controls/ChoiceField';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import Section from '@/ui/parts/Section';
import { isReader } from './terminalChoice';

const texts = textsOf(terminalSettings);

/** As it is written on them. */
const kinds = () => [
  { title: 'Azul', value: TerminalType.AZUL_STANDALONE },
  { title: 'MagTek DynaFlex', value: TerminalType.MAGTEK_DYNAFLEX },
  { title: 'MagTek DynaProx', value: TerminalType.MAGTEK_DYNAPROX },
  { title: texts.terminals_phone, value: TerminalType.MASTERCARD_TAP_TO_PAY },
];

/** A reader that somebody puts beside a device. Of terminals that the card processor has set up only the name changes. */
class TerminalDetailView extends RecordForm<
  ProcessorTerminal,
  ScreenProps<{ terminalSerialized?: ProcessorTerminalSerialized }>
> {
  about() {
    return {
      name: 'TerminalDetailView',
      title: this.isNew ? texts.terminals_add : texts.terminals_one,
      testID: 'terminal-detail',
      event: 'TERMINAL_CHANGED',
      key: 'terminal',
    } as const;
  }

  begin() {
    const known = this.props.route.params?.terminalSerialized?.deserialize();
    // A merchant is preselected only if it is the only one. With a single merchant of id 7 the new
    // terminal starts with merchantId 7; with none or with several it starts with null, and for
    // several renderReader shows a required choice.
    const [merchant, ...others] = this.merchants;
    return known ?? new ProcessorTerminal().copyWith({ merchantId: others.length ? null : (merchant?.id ?? null) });
  }

  /**
   * Read from the session on each access, so the form keeps no copy of its own.
   */
  private get merchants() {
    return ApplicationManager.getInstance().getMerchants();
  }

  async save({ userId, businessId }: Owner, draft: ProcessorTerminal) {
    const api = ConnectionManager.getInstance(TerminalsApi);
    // An update is sent directly; only a creation goes through once below.
    if (!this.isNew) return api.updateTerminal(userId, businessId, draft);
    const { type, serialNumber, name } = draft;
    // Describes the creation by owner, kind, serial number and name. Saving the same values again
    // gives the same text, while another serial number gives a different one. A personal terminal
    // uses the user id, as there is no business id.
    const act = `new terminal ${[businessId ?? userId, type, serialNumber, name].join(' ')}`;
    return (await once(api, act, null, keyed => keyed.createTerminal(userId, businessId, draft))).answer;
  }

  /**
   * A new terminal has no summary page to return to, so leaving after a creation opens one. After
   * an edit the user came from somewhere and goes back there.
   */
  protected override leave(terminal: ProcessorTerminal, action: EventAction) {
    const { navigation } = this.props;
    if (action !== EventAction.CREATE) return navigation.goBack();
    leaveFor(navigation, Screens.TERMINAL_SUMMARY, { terminalSerialized: terminal.getSerialized() });
  }

  /**
   * Draws the inputs that depend on the kind. The kind can be picked only while the terminal is
   * new. Tap to pay on a phone asks for no serial number, and for the standalone Azul it is
   * optional.
   */
  private renderReader(type: TerminalType | null) {
    // Labels each account by its description, or by the processor when the description is empty,
    // followed by the mid. A missing part is filtered out together with its dot.
    const accounts = this.merchants.map(({ id, description, processor, mid }) => ({
      title: [description || getPrettyProcessorProvider(processor), mid].filter(Boolean).join(' · '),
      value: id,
    }));
    return (
      <>
        {this.isNew && (
          <ChoiceField {...this.bindValue('type')} options={kinds()} placeholder={texts.terminals_kind} required />
        )}
        {type !== TerminalType.MASTERCARD_TAP_TO_PAY && (
          <TextInputComponent
            {...this.bind('serialNumber')}
            placeholder={texts.terminals_serial_back}
            autoCapitalize="characters"
            autoCorrect={false}
            maxLength={40}
            required={type !== TerminalType.AZUL_STANDALONE}
          />
        )}
        {accounts.length > 1 && (
          <ChoiceField
            {...this.bindValue('merchantId')}
            options={accounts}
            placeholder={texts.terminals_account}
            required
          />
        )}
      </>
    );
  }

  fields() {
    // Reading the draft from state makes the inputs follow the kind as soon as it is picked.
    const { draft } = this.state;
    // The name can be edited for any terminal. The remaining inputs appear for a new one or for a
    // reader, so others offer the name alone.
    return (
      <Section fields>
        <TextInputComponent
          {...this.bind('name')}
          placeholder={texts.terminals_name}
          autoCapitalize="words"
          maxLength={60}
          required
        />
        {(this.isNew || isReader(draft)) && this.renderReader(draft.type)}
      </Section>
    );
  }
}

export default withAppearance(TerminalDetailView);
