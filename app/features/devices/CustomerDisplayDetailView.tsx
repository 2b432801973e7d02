/*
 * Edits one customer display in a form. The record passed by the route is read into a draft with
 * defaults, fetch adds whether this device is bound to it, and write or erase sends the result to
 * the server. The binding is no part of what is sent: it is looked up through ApplicationManager
 * and changed with bindDisplay, after the server call has succeeded. Saving or deleting a display
 * therefore touches the binding only when that very display is concerned or is newly chosen.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { DisplaysApi } from '@/api/displays';
import { bindDisplay } from '@/features/payments/displays/bindDisplay';
import { CUSTOMER_DISPLAY_ORDERING_IDLE_DEFAULT_MINUTES } from '@/features/payments/displays/idleTime';
import type { Owner } from '@/foundation/session';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { customerDisplays } from '@/foundation/texts/customers/customerDisplays';
import { device } from '@/foundation/texts/device';
import { textsOf } from '@/foundation/texts/Localization';
import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import {
  CUSTOMER_DISPLAY_LOCAL_PORT,
  CustomerDisplayConnectionType,
  CustomerDisplayMode,
  type CustomerDisplayRecord,
} from '@/models/devices/CustomerDisplay';
import { Model } from '@/models/Model';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { DeviceForm } from '@/ui/archetypes/DeviceForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import AmountField from '@/ui/controls/AmountField';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import SwitchRowComponent from '@/ui/lists/SwitchRowComponent';
import Section from '@/ui/parts/Section';

const texts = textsOf(customerDisplays, device);

/** The record as people change it. */
class DisplayDraft extends Model {
  /**
   * Null until the server has created the display; write chooses between creating and updating by
   * it.
   */
  id: number | null = null;
  name: string | null = null;
  status: string | null = null;
  connectionType: CustomerDisplayConnectionType | null = null;
  mode: CustomerDisplayMode | null = null;
  /** Customers see their order while it is taken. */
  mirrorOrderInfo: boolean | null = null;
  /** After which an order goes that nobody goes on with; 0 for never. */
  orderingIdleMinutes: number | null = null;
  /** It faces the customers of this till. */
  isBound: boolean | null = null;
}

const { INTERNET, LOCAL_WIFI } = CustomerDisplayConnectionType;
/**
 * Each key names the title, and with "_text" appended the subtitle, so a new entry needs both
 * texts.
 */
const connections = [
  { type: INTERNET, icon: 'cloud-outline', key: 'customer_display_connection_internet' },
  { type: LOCAL_WIFI, icon: 'wifi', key: 'customer_display_connection_local_wifi' },
] as const;

const { NORMAL, INSTANT_CARD } = CustomerDisplayMode;
/**
 * The same pairing of key and "_text" applies here.
 */
const modes = [
  { mode: NORMAL, icon: 'monitor', key: 'customer_display_mode_normal' },
  { mode: INSTANT_CARD, icon: 'credit-card-wireless', key: 'customer_display_mode_instant_card' },
] as const;

const api = () => ConnectionManager.getInstance(DisplaysApi);
/**
 * Asked afresh at each use, since the binding may have changed while the form was open. Null means
 * that no display is bound.
 */
const boundId = async () => (await ApplicationManager.getInstance().getCustomerDisplayBinded())?.id ?? null;

/** A display before the customers. Each till has one at most, and says here which. */
class CustomerDisplayDetailView extends DeviceForm<DisplayDraft, ScreenProps<{ customerDisplay?: object }>> {
  about() {
    return {
      name: 'CustomerDisplayDetailView',
      title: texts.customer_display_title,
      testID: 'customer-display-detail',
      event: 'CUSTOMER_DISPLAY_CHANGED',
      key: 'customerDisplay',
      save: this.isNew ? texts.device_use : undefined,
    } as const;
  }

  /**
   * Without a display in the route the form starts a new one, with the screen title as its
   * suggested name.
   */
  begin() {
    return this.read(this.props.route.params?.customerDisplay ?? { name: texts.customer_display_title });
  }
  protected read(record: object) {
    // The defaults stand before the record, so whatever the record holds wins over them. The idle
    // minutes are filled in afterwards because a null in the record would override a default given
    // here; a 0 stays, as it means never.
    const display = new DisplayDraft().deserialize({
      connectionType: INTERNET,
      mode: NORMAL,
      mirrorOrderInfo: true,
      ...record,
    });
    // Nobody has set it yet.
    display.orderingIdleMinutes ??= CUSTOMER_DISPLAY_ORDERING_IDLE_DEFAULT_MINUTES;
    return display;
  }
  protected override async fetch() {
    const { id } = this.record;
    // The id is tested first because boundId also gives null when nothing is bound: a new display
    // would otherwise equal it and count as bound.
    return this.record.copyWith({ isBound: id !== null && (await boundId()) === id });
  }

  protected job() {
    return { focus: ApplicationFocus.CUSTOMER_DISPLAY, preference: ApplicationPreference.CUSTOMER_DISPLAY_DEVICE };
  }

  protected override facesCustomers() {
    return true;
  }

  protected async write(businessId: Owner['businessId'], draft: DisplayDraft) {
    const { id, name, status, connectionType, isBound, mode, mirrorOrderInfo, orderingIdleMinutes } = draft;
    // The port goes along only for the local network. Switching a display back to the internet
    // sends null in its place.
    const localPort = connectionType === LOCAL_WIFI ? CUSTOMER_DISPLAY_LOCAL_PORT : null;
    const shown = { mode, mirrorOrderInfo, orderingIdleMinutes };
    // The name may be null in the draft; the assertion relies on the required name field having
    // been filled before saving.
    const display = { name: name!.trim(), status, connectionType, localPort, ...shown };
    // A new display returns before place is reached, and the switch for binding is hidden while
    // the form is new.
    if (!id) return api().createCustomerDisplay(businessId, display);
    const saved = await api().updateCustomerDisplay(businessId, id, display);
    // Uses what the server returned, so a bound display is kept in its saved form. A null, before
    // fetch has answered, counts as not bound.
    await this.place(saved, isBound === true);
    return saved;
  }

  /** Saving another display leaves the one of this till alone. */
  private async place(display: CustomerDisplayRecord, isBound: boolean) {
    // If display 7 is bound here, saving 9 with the switch off ends at this line, while saving 7
    // with the switch off goes on and releases it. With the switch on, the display is bound again
    // even if it already was, which passes on its new settings.
    if (!isBound && (await boundId()) !== display.id) return;
    await bindDisplay(isBound ? display : null);
  }

  protected async erase(businessId: Owner['businessId'], { id }: DisplayDraft) {
    await api().deleteCustomerDisplay(businessId, id);
    // Comes after the deletion, so a failed request leaves the binding in place. Deleting a
    // display that this till does not use changes nothing here.
    if ((await boundId()) === id) await bindDisplay(null);
  }
  protected override hasAds() {
    return true;
  }
  /**
   * Concerns this one display, by its id, not all those of the business.
   */
  protected override reloadAds(businessId: Owner['businessId'], { id }: DisplayDraft) {
    return api().reloadCustomerDisplayAds(businessId, id);
  }

  /**
   * The modes and the connections behave like radio buttons: each row compares its own value with
   * the draft, and pressing one writes that value, which deselects the others. These presses
   * change only the draft; the server hears of them through write.
   */
  fields() {
    const { connectionType } = this.state.draft;
    return (
      <>
        <Section fields>
          <TextInputComponent
            {...this.bind('name')}
            placeholder={texts.customer_display_name}
            autoCapitalize="words"
            autoComplete="off"
            maxLength={100}
            required
          />
        </Section>
        {!this.isNew && (
          <Section>
            <SwitchRowComponent
              {...this.bindSwitch('isBound')}
              title={texts.customer_display_bind}
              subtitle={texts.customer_display_bind_text}
            />
          </Section>
        )}
        <Section title={texts.customer_display_order}>
          <SwitchRowComponent
            {...this.bindSwitch('mirrorOrderInfo')}
            title={texts.customer_display_mirror}
            subtitle={texts.customer_display_mirror_text}
          />
        </Section>
        <Section fields>
          <AmountField
            {...this.bindValue('orderingIdleMinutes')}
            kind="count"
            placeholder={texts.customer_display_idle_minutes}
          />
        </Section>
        <Section title={texts.customer_display_mode}>
          {modes.map(({ mode, icon, key }) => (
            <OptionRowComponent
              key={mode}
              title={texts[key]}
              subtitle={texts[`${key}_text`]}
              icon={icon}
              selectable
              selected={this.state.draft.mode === mode}
              onPress={() => this.change({ mode })}
              testID={`customer-display-detail-${mode}`}
            />
          ))}
        </Section>
        <Section title={texts.customer_display_connection}>
          {connections.map(({ type, icon, key }) => (
            <OptionRowComponent
              key={type}
              title={texts[key]}
              subtitle={texts[`${key}_text`]}
              icon={icon}
              selectable
              selected={connectionType === type}
              onPress={() => this.change({ connectionType: type })}
              testID={`customer-display-detail-${type}`}
            />
          ))}
        </Section>
      </>
    );
  }
}

export default withAppearance(CustomerDisplayDetailView);
