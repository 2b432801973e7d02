/*
 * Lists the devices of a business, grouped by kind, with this device's own line ahead of the other
 * tills. What readDevices returns is ordered by shown and drawn by row, as a TillRow for a device
 * profile and a PersonRow for a plain record; a press on the latter leads through open to the
 * screen for its kind. Change events then edit the loaded pages in place instead of reading the
 * list again. A till's row also draws on state outside its own record: the other loaded lines, the
 * terminals of the application and needsInstalled, which fetch sets.
 */
import { PaymentManager } from '@/features/payments/PaymentManager';
import { describeStation } from '@/features/workstations/stationTypes';
import { EventType } from '@/foundation/EventManager';
import { formatDateDayHour } from '@/foundation/format/dates';
import { inShop } from '@/foundation/format/shopDays';
import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import type { Owner } from '@/foundation/session';
import { device } from '@/foundation/texts/device';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { DeviceProfile } from '@/models/devices/DeviceProfile';
import { WorkstationType } from '@/models/workstations/Workstation';
import { sockets } from '@/platform/sockets';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import PersonRow from '@/ui/lists/PersonRow';
import StatusBadge from '@/ui/parts/StatusBadge';
import {
  type DeviceRecord,
  describeThisDevice,
  HERE,
  isTill,
  KINDS,
  type Kind,
  type Listed,
  listed,
  newsOf,
  type RecordKind,
  readDevices,
} from './registry';
import TillRow from './TillRow';

const texts = textsOf(device);

/**
 * Fallbacks for row: a workstation takes the icon from describeStation first, while the other
 * three kinds have no station and end up here.
 */
const ICONS: Record<RecordKind, string> = {
  workstation: 'monitor',
  customerDisplay: 'monitor',
  paymentDevice: 'credit-card-wireless-outline',
  proxyDevice: 'printer-outline',
};

/**
 * The keys do double duty: they are the kinds of the registry and also the payload fields under
 * which handleOnChanged finds the changed record.
 */
const events = {
  workstation: EventType.WORKSTATION_CHANGED,
  customerDisplay: EventType.CUSTOMER_DISPLAY_CHANGED,
  paymentDevice: EventType.PAYMENT_DEVICE_CHANGED,
  proxyDevice: EventType.PROXY_DEVICE_CHANGED,
} as const;

/**
 * Stations of these types open the summary screen rather than the detail screen. Typed as
 * unknown[] so that includes accepts a record's type, which may be null or absent.
 */
const withSummary: unknown[] = [
  WorkstationType.KITCHEN_DISPLAY,
  WorkstationType.STATUS_DISPLAY,
  WorkstationType.TUNNEL_DISPLAY,
];

/** The counter as it is: each till with what stands beside it, and every other device with its work. */
class DeviceManagerView extends RecordList<Listed> {
  /** This page cannot talk to the display beside it. */
  private needsInstalled = false;

  about() {
    return {
      name: 'DeviceManagerView',
      title: texts.device_manager_title,
      testID: 'device-manager',
      empty: texts.device_manager_empty_title,
      emptyText: texts.device_manager_empty_text,
      icon: 'devices',
    } as const;
  }

  override componentDidMount() {
    super.componentDidMount();
    for (const kind of Object.keys(events) as RecordKind[])
      this.listen(events[kind], (payload: any) => this.handleOnChanged(kind, payload));
  }

  /**
   * The answer of newsOf is itself the name of the method called on pages. An UPDATE of
   * workstation 7 becomes put with the id "workstation 7", a DELETE becomes drop, and null leaves
   * the list alone.
   */
  private handleOnChanged(kind: RecordKind, payload: any) {
    const news = newsOf(kind, payload.action);
    if (news) this.pages[news](listed(kind)(payload[kind]));
    // Runs even when newsOf found no news, because the binding of this till may have changed
    // although the display's own line has not.
    if (kind === 'customerDisplay') void this.describeHere();
  }

  /** It may stand beside this till from now on, or no longer, and the till need not ask anybody about that. */
  private async describeHere() {
    // Taken before the await, so that when two display events come close together the answer to
    // the earlier one is discarded and cannot overwrite the later.
    const isCurrent = this.turn('here');
    const profile = await describeThisDevice();
    if (!isCurrent()) return;
    // The line's id comes out as "till 0", the same one that readDevices gives it. It is dropped
    // when isTill fails, for example with focus NONE after the last display, terminal and printer
    // are gone.
    this.pages[isTill(profile) ? 'put' : 'drop'](listed('till')(profile));
    // A till's row shows the display's name from another line and the link from PaymentManager,
    // neither of which is part of the record that was just put.
    this.redrawRows();
  }

  /** A new one begins on the device itself. */
  protected override canAdd() {
    return false;
  }

  async fetch({ businessId }: Owner) {
    // Compared with false on purpose: null means that there is no link to speak of, and then
    // needsInstalled stays false. Because of the &&, sockets is asked only when a display is known
    // not to be near.
    this.needsInstalled = PaymentManager.getInstance().isDisplayNear() === false && !(await sockets.reachesOthers());
    // Without a business the list is empty, and no request is made.
    return businessId ? readDevices(businessId) : [];
  }

  protected override shown(items: Listed[]) {
    // The half step puts this device before its own kind without reaching the next one: this till
    // gets 0, other tills 0.5, workstations 1.5 and proxy devices 4.5. The sort is stable, so
    // lines of equal place keep the order in which they came, and toSorted leaves the given array
    // untouched.
    const placeOf = ({ kind, record }: Listed) => KINDS.indexOf(kind) + (record.id === HERE ? 0 : 0.5);
    return items.toSorted((one, other) => placeOf(one) - placeOf(other));
  }

  /**
   * The text key is built from the kind, such as device_manager_proxyDevice, so a new entry in
   * KINDS needs a text of that name.
   */
  protected override day({ kind }: Listed) {
    return texts[`device_manager_${kind}`];
  }

  // Rows ---------------------------------------------------------------------------------------------------------------

  private nameOf(kind: Kind, id: unknown) {
    // Must build the id just as listed does, kind, space, number. Only loaded lines are searched;
    // with no match the answer is null, and TillRow shows its missing text.
    const found = this.pages.items?.find(item => item.id === `${kind} ${id}`)?.record as DeviceRecord | undefined;
    return found?.name ?? null;
  }

  /**
   * Null from isDisplayNear means nothing is said. When the display is not near, needsInstalled
   * chooses between naming the browser as the reason and plain "disconnected".
   */
  private describeLink() {
    const isNear = PaymentManager.getInstance().isDisplayNear();
    if (isNear === null) return null;
    if (isNear) return texts.device_manager_connected;
    return this.needsInstalled ? texts.device_manager_browser : texts.device_manager_disconnected;
  }

  /**
   * For this device the title is a fixed text and the profile's label moves to the second line;
   * another till has its label as title and below it when it was last seen. The link state is
   * given for this device alone, and only with a display bound, since isDisplayNear is asked
   * without naming a till.
   */
  private renderTill(id: string, profile: DeviceProfile) {
    const application = ApplicationManager.getInstance();
    const isHere = profile.id === HERE;
    const { displayId, terminalId, printerName, lastAccess } = profile;
    const terminal = application.getTerminals().find(one => one.id === terminalId);
    return new TillRow({
      id,
      name: isHere ? texts.device_manager_here : profile.getNameLabel(),
      text: isHere
        ? profile.getNameLabel()
        : fillText(texts.device_manager_seen, { time: formatDateDayHour(inShop(lastAccess)) }),
      missing: texts.device_manager_none,
      beside: [
        {
          icon: 'monitor',
          label: texts.device_manager_display,
          name: this.nameOf('customerDisplay', displayId),
          state: isHere && displayId ? this.describeLink() : null,
        },
        {
          icon: 'credit-card-wireless-outline',
          label: texts.device_manager_terminal,
          name: terminal?.name ?? null,
        },
        { icon: 'printer-outline', label: texts.device_manager_printer, name: printerName },
      ],
      testID: `device-manager-${isHere ? 'here' : id.replace(' ', '-')}`,
    });
  }

  row(item: Listed) {
    const { id, kind, record } = item;
    if (record instanceof DeviceProfile) return this.renderTill(id, record);
    const station = kind === 'workstation' ? describeStation(record.type as WorkstationType) : null;
    // A record without a status counts as active; only the exact word "inactive" turns the badge.
    const isActive = record.status !== 'inactive';
    return new PersonRow({
      id,
      name: record.name || (station?.title ?? texts[`device_manager_${kind}`]),
      text: station?.title,
      placeholderIcon: station?.icon ?? ICONS[kind as RecordKind],
      onPress: () => this.open(item),
      children: (
        <StatusBadge
          text={isActive ? texts.device_manager_active : texts.device_manager_inactive}
          color={isActive ? this.colors.positive : this.colors.thirdText}
        />
      ),
      testID: `device-manager-${id.replace(' ', '-')}`,
    });
  }

  /**
   * A till has no screen of its own, so a press on it does nothing. The summary screen takes the
   * workstation as a JSON string, whereas the other screens receive the record itself.
   */
  open(item: Listed | null) {
    if (!item || item.record instanceof DeviceProfile) return;
    const { kind, record } = item;
    const { navigation } = this.props;
    opsLog(LogAction.HARDWARE, `handleonpress${kind.toLowerCase()}`, { id: record.id, type: record.type ?? null });
    if (kind === 'proxyDevice') navigate(navigation, Screens.PROXY_DEVICE_SETTINGS, { proxyDevice: record });
    else if (kind === 'paymentDevice') navigate(navigation, Screens.PAYMENT_DEVICE_DETAIL, { paymentDevice: record });
    else if (kind === 'customerDisplay')
      navigate(navigation, Screens.CUSTOMER_DISPLAY_DETAIL, { customerDisplay: record });
    else if (withSummary.includes(record.type))
      navigate(navigation, Screens.WORKSTATION_SUMMARY, { workstationSerialized: JSON.stringify(record) });
    else navigate(navigation, Screens.WORKSTATION_DETAIL, { workstation: record as object });
  }
}

export default withAppearance(DeviceManagerView);
