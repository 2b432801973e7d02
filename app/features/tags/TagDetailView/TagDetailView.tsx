/*
 * Creates or edits a tag: its name, the places its lines go to, how its ticket looks and its
 * times. Printers, workstations and online proxies are loaded into state after mounting, and
 * choosing one writes both its id and a copy of its details to the draft. Those choices decide
 * which other fields are shown. At least one place is required. Saving creates or updates
 * depending on whether the tag has an id, and a new tag leads on to the page where its items are
 * assigned.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import type { ProxyDeviceRecord } from '@/api/displays';
import { TaxesApi } from '@/api/taxes';
import { EventAction } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { type Owner, session } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { printerSettings } from '@/foundation/texts/printers/printerSettings';
import { tag as tagTexts } from '@/foundation/texts/tags/tag';
import { tagStations } from '@/foundation/texts/tags/tagStations';
import { isCommand, Tag, type TagSerialized, TagType } from '@/models/catalog/Tag';
import type { Printer } from '@/models/devices/Printer';
import { type Workstation, WorkstationType } from '@/models/workstations/Workstation';
import { navigate, replace } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import ChoiceField from '@/ui/controls/ChoiceField';
import LinkButtonComponent from '@/ui/controls/LinkButtonComponent';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import SwitchRowComponent from '@/ui/lists/SwitchRowComponent';
import Pair from '@/ui/parts/Pair';
import Section from '@/ui/parts/Section';
import { loadOnlineProxies, loadPrinters, loadWorkstations } from '../places';

const texts = textsOf(printerSettings, tagTexts, tagStations);

interface Extra {
  printers: readonly Printer[];
  workstations: readonly Workstation[];
  onlineProxies: readonly ProxyDeviceRecord[];
}

/** What is kept of a place beside its id, so that lists can name it. */
const detailsOf = (place: { id?: unknown; name?: unknown; type?: unknown } | undefined) =>
  place ? { id: place.id, name: place.name, type: place.type } : null;

const onlyDigits = (text: string) => text.replace(/\D/g, '');

/** A station: who gets the lines of its items, and how. */
class TagDetailView extends RecordForm<Tag, ScreenProps<{ tagSerialized?: TagSerialized }>, Extra> {
  about() {
    return {
      name: 'TagDetailView',
      title: this.isNew ? texts.tags_add : texts.tag_station,
      testID: 'tag-detail',
      event: 'TAG_CHANGED',
      key: 'tag',
    } as const;
  }
  protected override extra(): Extra {
    return { printers: [], workstations: [], onlineProxies: [] };
  }
  /**
   * Without a tag in the params, the draft starts as a tag for items with printOnlyChanges
   * switched on.
   */
  begin() {
    return (
      this.props.route.params?.tagSerialized?.deserialize() ??
      new Tag().deserialize({ type: TagType.ITEMS, printOnlyChanges: true })
    );
  }

  protected override askBeforeLeaving() {
    return true;
  }

  override componentDidMount() {
    super.componentDidMount();
    const owner = session().getOwner();
    // Without an owner there is nothing to load places for: the lists stay empty and no listener
    // is added.
    if (!owner) return;
    const offerPrinters = () => this.offer('loadPrinters', async () => ({ printers: await loadPrinters(owner) }));
    offerPrinters();
    // One that was added from here is the one for this station.
    this.listen('PRINTER_CHANGED', async ({ action, printer }) => {
      // The list is reloaded before the choice is made, because handleOnPressPrinter looks the id
      // up in state.printers and copies the details from there.
      await offerPrinters();
      // Other changes to a printer refresh the list but leave the choice in the draft alone.
      if (action === EventAction.CREATE) this.handleOnPressPrinter(printer.id);
    });
    // Nothing is awaited here, so the lists load side by side and each fills its own part of the
    // state when it arrives.
    this.offer('loadWorkstations', async () => ({ workstations: await loadWorkstations(owner) }));
    this.offer('loadOnlineProxies', async () => ({ onlineProxies: await loadOnlineProxies(owner) }));
  }

  /** Without the places on offer, the rest of the form still works. */
  private async offer(operation: string, ask: () => Promise<Partial<Extra>>) {
    // The request is started inside the try, so a failure ends in the log and callers get no
    // rejection. The state then keeps the list it had, and the other lists are not affected.
    try {
      this.setState((await ask()) as never);
    } catch (failure) {
      error(`TagDetailView/${operation}`, failure);
    }
  }

  // What people do -----------------------------------------------------------------------------------------------------

  handleOnPressPrinter = (printerId: number | null) => {
    // Null, or an id that is not in the list, finds no printer. The details are then cleared and
    // printTwoCopies is switched off: renderTicket offers that switch only with a printer, so it
    // could otherwise stay on unseen.
    const printer = this.state.printers.find(({ id }) => id === printerId);
    this.change({
      printerId,
      printerDetails: printer?.toJSON() ?? null,
      ...(printer ? {} : { printTwoCopies: false }),
    });
  };
  handleOnPressWorkstation = (workstationId: number | null) => {
    // Id and details change together, so that the name and type in the draft belong to the chosen
    // workstation. fields relies on that type when the list has no match.
    const workstationDetails = detailsOf(this.state.workstations.find(({ id }) => id === workstationId));
    this.change({ workstationId, workstationDetails });
  };
  handleOnPressOnlineProxy = (onlineProxyId: number | null) => {
    const onlineProxyDetails = detailsOf(this.state.onlineProxies.find(({ id }) => id === onlineProxyId));
    this.change({ onlineProxyId, onlineProxyDetails });
  };

  /**
   * One place of any kind is enough. Null means that there is no objection; otherwise the result
   * is the message to show.
   */
  protected override problem({ printerId, workstationId, onlineProxyId }: Tag) {
    return printerId || workstationId || onlineProxyId ? null : texts.tag_nowhere;
  }

  save({ userId, businessId }: Owner, tag: Tag) {
    const client = ConnectionManager.getInstance(TaxesApi);
    return tag.id ? client.updateTag(userId, businessId, tag) : client.createTag(userId, businessId, tag);
  }
  protected override remove({ userId, businessId }: Owner, { id }: Tag) {
    return ConnectionManager.getInstance(TaxesApi).deleteTag(userId, businessId, id);
  }

  /** A new station makes nothing yet: its items come next. */
  protected override leave(tag: Tag, action: EventAction) {
    // isEditing makes the assignation page start ready for ticking. Only creation leads there; for
    // other actions the base class decides where to go.
    const params = { tagSerialized: tag.getSerialized(), isEditing: true };
    if (action === EventAction.CREATE) replace(this.props.navigation, Screens.TAG_ITEM_ASSIGNATION, params);
    else super.leave(tag, action);
  }

  // What is seen -------------------------------------------------------------------------------------------------------

  private renderMinutes(name: 'startAfterTime' | 'estimatedCompletionTime', placeholder: string) {
    // The bound onChange is taken out of the props because it deals in numbers or null, while the
    // input deals in text. An emptied field becomes null, not the 0 that Number would make of an
    // empty text. onlyDigits reduces "1a5" to "15", which is then stored as the number 15.
    const { value, onChange, ...field } = this.bindValue(name);
    return (
      <TextInputComponent
        {...field}
        value={value === null ? '' : String(value)}
        placeholder={placeholder}
        keyboardType="number-pad"
        formatter={onlyDigits}
        onChangeText={text => onChange(text ? Number(text) : null)}
      />
    );
  }

  renderPlaces() {
    const { draft, printers, workstations, onlineProxies } = this.state;
    // The given onChange has to follow the spread: the bound handler would otherwise win, and the
    // details would no longer change with the id. The first option has the value null and clears
    // the choice. The name passed as missing comes from the details in the draft, so it is known
    // even before the list has loaded.
    const choose = (
      name: 'printerId' | 'workstationId' | 'onlineProxyId',
      placeholder: string,
      none: string,
      places: readonly { id?: unknown; name?: unknown }[],
      details: Tag['printerDetails'],
      onChange: (id: number | null) => void,
    ) => (
      <ChoiceField
        {...this.bindValue(name)}
        onChange={onChange}
        placeholder={placeholder}
        options={[{ title: none, value: null }, ...places.map(({ id, name }) => ({ title: String(name), value: id }))]}
        missing={details?.name as string | undefined}
      />
    );
    // The printer field is there from the start, with a link for adding a printer while none is
    // chosen. The other two fields appear when there is something to choose or a choice has been
    // made already, so a saved workstation can still be seen and removed while its list is empty.
    return (
      <Section title={texts.tag_where} fields>
        {choose(
          'printerId',
          texts.tag_printer,
          texts.tag_no_printer,
          printers,
          draft.printerDetails,
          this.handleOnPressPrinter,
        )}
        {!draft.printerId && (
          <LinkButtonComponent
            title={texts.printer_new}
            onPress={() => navigate(this.props.navigation, Screens.PRINTER_REMOTE_DETAIL, {})}
            testID="tag-detail-add-printer"
          />
        )}
        {(workstations.length > 0 || !!draft.workstationId) &&
          choose(
            'workstationId',
            texts.tag_workstation,
            texts.tag_no_workstation,
            workstations,
            draft.workstationDetails,
            this.handleOnPressWorkstation,
          )}
        {(onlineProxies.length > 0 || !!draft.onlineProxyId) &&
          choose(
            'onlineProxyId',
            texts.tag_proxy,
            texts.tag_no_proxy,
            onlineProxies,
            draft.onlineProxyDetails,
            this.handleOnPressOnlineProxy,
          )}
      </Section>
    );
  }

  renderTicket() {
    const { printerId, onlineProxyId } = this.state.draft;
    const isPrinted = !!printerId || !!onlineProxyId;
    // Each condition must be a real boolean, because the filter drops nothing but false: a bare
    // null printerId would get through and fail when the row is taken apart. A printer gives all
    // five switches. An online proxy alone gives four, without the one for two copies, and a
    // workstation alone leaves just triggerAfterPayment.
    const rows = [
      ['triggerAfterPayment', texts.tag_after_payment, texts.tag_after_payment_text],
      isPrinted && ['printOnlyChanges', texts.tag_only_changes, texts.tag_only_changes_text],
      !!printerId && ['printTwoCopies', texts.tag_two_copies],
      isPrinted && ['showReceiptHeaders', texts.tag_headers],
      isPrinted && ['showReceiptOrderInformation', texts.tag_information],
    ].filter(row => row !== false) as [Parameters<typeof this.bindSwitch>[0], string, string?][];
    return (
      <Section title={texts.tag_ticket}>
        {rows.map(([name, title, subtitle]) => (
          <SwitchRowComponent key={name} {...this.bindSwitch(name)} title={title} subtitle={subtitle} />
        ))}
      </Section>
    );
  }

  fields() {
    const { draft, workstations } = this.state;
    // The loaded workstation comes first. The details saved with the tag stand in until the list
    // arrives, or when it does not hold that id.
    const workstation = workstations.find(({ id }) => id === draft.workstationId) ?? draft.workstationDetails;
    // A command that is already set keeps its field visible whatever the type of the workstation,
    // so that it can still be changed.
    const isTunnel = workstation?.type === WorkstationType.TUNNEL_DISPLAY || !!draft.command;
    return (
      <>
        <Section fields>
          <TextInputComponent {...this.bind('name')} placeholder={texts.tag_name} required />
        </Section>
        {this.renderPlaces()}
        {this.renderTicket()}
        {!!draft.workstationId && (
          <Section title={texts.tag_times} fields>
            <Pair>
              {this.renderMinutes('startAfterTime', texts.tag_start_after)}
              {this.renderMinutes('estimatedCompletionTime', texts.tag_duration)}
            </Pair>
          </Section>
        )}
        {isTunnel && (
          <Section title={texts.tag_tunnel} fields>
            <TextInputComponent
              {...this.bind('command')}
              placeholder={texts.tag_command}
              onValidate={text => ({ value: !isCommand(text), text: texts.tag_command_error })}
            />
          </Section>
        )}
      </>
    );
  }
}

export default withAppearance(TagDetailView);
