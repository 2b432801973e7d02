/*
 * Lists the printers a device can print on and lets a person choose one, set its paper and print a
 * test. `fetch` supplies the built-in and registered printers, while the Bluetooth scans of `look`
 * fill `found` in the state; `shown` joins the two. Rows read `selected` from the state, so a
 * change to it or to `found` redraws them once the state is in. The first scan waits for the
 * Bluetooth permission, pulling the list down scans again, and leaving the screen stops scanning.
 */
import React from 'react';
import { ActivityIndicator, Text, View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { TerminalsApi } from '@/api/terminals';
import { getPrettyPaperSize } from '@/foundation/format/labels';
import { error } from '@/foundation/logs/errors';
import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import type { Palette } from '@/foundation/palette';
import type { Owner } from '@/foundation/session';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { printer as printerTexts } from '@/foundation/texts/printers/printer';
import { printerSettings } from '@/foundation/texts/printers/printerSettings';
import { BluetoothDevice, BluetoothDeviceType } from '@/models/devices/BluetoothDevice';
import { type Printer, PrinterType } from '@/models/devices/Printer';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import PermissionRequestComponent, { Permissions } from '@/ui/dialogs/PermissionRequestComponent';
import BottomBar from '@/ui/parts/BottomBar';
import { pairDevice, startDeviceScan, startDeviceScanClassic, stopDeviceScan } from '../discovery';
import PaperSizeSelectorComponent from '../PaperSizeSelectorComponent';
import { openDrawer } from '../print';
import { type AnyPrinter, getBluetoothDevice } from '../printers';
import { explainTry, REST_MS } from '../queue/explainTry';
import { notePrinter } from '../registeredPrinters';
import { isSamePrinter, persistSelectedPrinterIfSame, selectPrinter } from '../selectedPrinter';
import { printTest } from '../testPages';
import { getIntegratedPrinterDevice } from '../transports/integrated';
import PrinterRow from './PrinterRow';

const texts = textsOf(printerTexts, printerSettings);

interface Extra {
  /**
   * Null until the stored choice has been read, and also when there is none. It can carry paper
   * settings that the same printer in `found` lacks, which is why `row` prefers it.
   */
  selected: AnyPrinter | null;
  /**
   * In the order they turned up. A new look adds to them and removes none, so a device that has
   * gone stays listed while the screen is open.
   */
  found: readonly BluetoothDevice[];
  /** How the search by Bluetooth goes, where there is one. */
  radio: 'none' | 'looking' | 'off' | 'refused';
  isResting: boolean;
}

/**
 * Icon and text by printer type. `row` treats a type without an entry as Bluetooth, except
 * INTEGRATED, which it handles apart; a new kind of printer needs its entry here.
 */
const kinds: Record<string, [icon: string, text: keyof typeof printerSettings]> = {
  [PrinterType.NETWORK]: ['printer-outline', 'printer_type_network'],
  [PrinterType.USB_PRINTER]: ['usb', 'printer_type_usb'],
  [PrinterType.SERIAL_PRINTER]: ['usb', 'printer_type_serial'],
  [PrinterType.PAYMENT_DEVICE]: ['cellphone', 'printer_type_payment_device'],
  [PrinterType.PROXY_DEVICE]: ['cellphone', 'printer_type_proxy_device'],
  [PrinterType.SUNMI_CLOUD_PRINT]: ['cloud-print-outline', 'printer_type_cloud'],
};

const styles = (colors: Palette) => ({
  note: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 24, paddingTop: 16 },
  note_text: { flex: 1, fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
});

/** All printers within reach of this device, of which it prints its receipts on one. */
class PrinterManageView extends RecordList<AnyPrinter, ScreenProps, Extra> {
  private permission = React.createRef<InstanceType<typeof PermissionRequestComponent>>();
  private paperSheet = React.createRef<PaperSizeSelectorComponent>();

  about() {
    return {
      name: 'PrinterManageView',
      title: texts.printer_management,
      testID: 'printer-manager',
      empty: texts.printer_management_empty,
      emptyText: texts.printer_management_empty_text,
      icon: 'printer-outline',
      add: texts.printer_new,
      event: 'PRINTER_CHANGED',
      key: 'printer',
      lineFrom: 68,
    } as const;
  }
  protected override extra(): Extra {
    return { selected: null, found: [], radio: 'none', isResting: false };
  }

  /**
   * The choice is read apart from the list, now and again at each PRINTER_CHANGED, so that a
   * change made elsewhere also moves the mark.
   */
  override componentDidMount() {
    super.componentDidMount();
    this.readSelected();
    this.listen('PRINTER_CHANGED', this.readSelected);
  }
  override componentWillUnmount() {
    stopDeviceScan();
    super.componentWillUnmount();
  }

  private readSelected = async () => this.choose(await getBluetoothDevice());
  /**
   * Redrawing waits for the callback of setState: `row` reads `selected` from the state and would
   * still see the former choice if it ran earlier.
   */
  private choose(selected: AnyPrinter | null) {
    this.setState({ selected }, () => this.redrawRows());
  }

  // What there is ------------------------------------------------------------------------------------------------------

  async fetch({ userId, businessId }: Owner) {
    // Both are asked at once, and if either fails the whole fetch fails.
    const [own, registered] = await Promise.all([
      getIntegratedPrinterDevice(),
      ConnectionManager.getInstance(TerminalsApi).retrievePrinters(userId, businessId),
    ]);
    registered.forEach(notePrinter);
    // The built-in printer is listed as the device itself reports it, at the top. Own printer P
    // and registered [INTEGRATED Q, NETWORK R] give [P, R]; without P the list is [R]. Q has still
    // been noted above.
    const others: AnyPrinter[] = registered.filter(({ type }) => type !== PrinterType.INTEGRATED);
    return own ? [own, ...others] : others;
  }

  /** The list pulled down looks around again. */
  protected override ask(owner: Owner) {
    // While there are no items yet, no scan starts here; the one on opening comes from
    // `handleOnPermissionLoaded`, once the permission is settled.
    if (this.pages.items) this.look();
    return super.ask(owner);
  }

  handleOnPermissionLoaded = async () => {
    const isNeeded = !!this.permission.current?.needPermission();
    opsLog(LogAction.PRINTER, isNeeded ? 'need_permission' : 'no_need_permission');
    if (isNeeded) {
      const value = await this.permission.current?.request();
      opsLog(LogAction.PRINTER, 'allowed', { value });
      // This value also keeps `look` from scanning when the list is pulled down later, and
      // `header` shows the matching note.
      if (!value) return this.setState({ radio: 'refused' });
    }
    this.look();
  };

  private look() {
    if (this.state.radio === 'refused') return;
    // Tells whether this look is still the one that counts. The callbacks below ask it before they
    // touch the state, so late results of an earlier look are dropped.
    const current = this.turn('look');
    const add = (devices: BluetoothDevice[]) => {
      if (!current()) return;
      // New ones join the end: nothing moves away from under a finger.
      const isNew = (one: BluetoothDevice) => !this.state.found.some(other => isSamePrinter(one, other));
      // With found [A, B] and a batch [B, C] the list becomes [A, B, C]: the B already there
      // stays, and the newly reported one is left out.
      this.setState({ found: [...this.state.found, ...devices.filter(isNew)] }, () => this.redrawRows());
    };
    const scans = [startDeviceScan(add), startDeviceScanClassic(add)];
    this.setState({ radio: 'looking' });
    // Both scans must end before the note returns to the hint, whereas one failure is enough for
    // 'off'. The failure is logged even if a newer look has begun. Devices found so far stay in
    // either case.
    Promise.all(scans).then(
      () => current() && this.setState({ radio: 'none' }),
      failure => {
        error('PrinterManageView/look', failure);
        if (current()) this.setState({ radio: 'off' });
      },
    );
  }

  /** The one that was chosen stays in sight, also while it is out of reach. */
  protected override shown(items: AnyPrinter[]) {
    const { found, selected } = this.state;
    // With items [P, R], a chosen Bluetooth device B and found [C], the list reads [P, R, B, C].
    // Once a scan finds B, it comes from `found` instead, so it does not appear twice.
    const isAway = selected instanceof BluetoothDevice && !found.some(one => isSamePrinter(one, selected));
    return [...items, ...(isAway ? [selected] : []), ...found];
  }

  protected override day(printer: AnyPrinter) {
    const isNear = printer instanceof BluetoothDevice || printer.type === PrinterType.INTEGRATED;
    return isNear ? texts.printer_management_near : texts.printer_management_business;
  }

  // What people do -----------------------------------------------------------------------------------------------------

  handleOnPressBluetoothDevice = (pressed: AnyPrinter) => {
    opsLog(LogAction.PRINTER, 'handleonpressbluetoothdevice', { value: pressed });
    // A copy, because paper defaults and the bonded type are set on it below; the object in the
    // list stays as it was if pairing is refused.
    const printer: AnyPrinter = pressed.copyWith();
    // Bluetooth devices keep their paper in `descriptor`, other printers need both type and size.
    // Defaults are set only where this is missing, so paper chosen earlier survives another press.
    const hasPaper = printer instanceof BluetoothDevice ? printer.descriptor : printer.type && printer.size;
    if (!hasPaper) printer.setPrinterDefaults();
    this.act('PrinterManageView/handleOnPressBluetoothDevice', async () => {
      if (printer instanceof BluetoothDevice && printer.type === BluetoothDeviceType.PRINTER_CLASSIC) {
        const value = await pairDevice(printer);
        opsLog(LogAction.PRINTER, 'pair', { value });
        if (!value)
          return this.dialogComponent.current?.present({
            title: fillText(texts.printer_pairing_refused, { name: printer.name ?? '' }),
          });
        // Set before saving, so the bonded type is what gets stored. The selected row hands this
        // copy back when pressed, and a second press therefore skips pairing.
        printer.type = BluetoothDeviceType.PRINTER_CLASSIC_BONDED;
      }
      // Saved first, marked after: if saving fails, no row shows a choice that was not kept.
      await selectPrinter(printer);
      this.choose(printer);
    });
  };

  /** The paper of a printer that only this device knows. */
  handleOnBluetoothDeviceSettingsChanged = async (printer: AnyPrinter) => {
    // Has to finish before the choice is read again, or the row could show the former paper.
    await persistSelectedPrinterIfSame(printer);
    this.readSelected();
  };

  handleOnPressSettings = (printer: AnyPrinter) =>
    printer instanceof BluetoothDevice || printer.type === PrinterType.INTEGRATED
      ? this.paperSheet.current?.present(printer)
      : this.open(printer);

  open(printer: AnyPrinter | null) {
    // Null stands for a printer yet to be made and leaves `printerSerialized` undefined.
    const printerSerialized = (printer as Printer | null)?.getSerialized();
    navigate(this.props.navigation, Screens.PRINTER_REMOTE_DETAIL, { printerSerialized });
  }

  handleOnPressPrintTest = async () => {
    const { selected } = this.state;
    if (!selected) return;
    this.setState({ isResting: true });
    // Page and drawer count as one try: if the page fails, the drawer is not opened, and the
    // explanation comes back as the title for the dialog.
    const problem = await explainTry(selected, async () => {
      await printTest(selected);
      await openDrawer();
    });
    if (problem) this.dialogComponent.current?.present({ title: problem });
    // After a problem the button is free again at once, for another try; after a success it stays
    // disabled for REST_MS.
    this.later(problem ? 0 : REST_MS, () => this.setState({ isResting: false }));
  };

  // What is seen -------------------------------------------------------------------------------------------------------

  row(printer: AnyPrinter) {
    const { selected } = this.state;
    const [icon, kind] = kinds[printer.type ?? ''] ?? ['bluetooth', 'printer_type_bluetooth'];
    const isNetwork = printer.type === PrinterType.NETWORK;
    const isBuiltIn = printer.type === PrinterType.INTEGRATED;
    const isSelected = isSamePrinter(selected, printer);
    // The stored choice replaces the listed object, since it knows the paper; a device fresh from
    // a scan may have no descriptor, and then shows neither paper size nor settings button.
    const known = isSelected && selected ? selected : printer;
    const hasPaper = !(known instanceof BluetoothDevice) || !!known.descriptor;
    // A network printer with the reference "Bar" reads "Bar", then " · " and its paper size;
    // without a reference the text for its type comes first. Empty parts are filtered out, so no
    // separator is left dangling.
    return new PrinterRow({
      printer: known,
      name: printer.name || texts.printer_integrated,
      text: [
        isBuiltIn ? texts.printer_integrated : ('reference' in known && isNetwork && known.reference) || texts[kind],
        hasPaper && getPrettyPaperSize(known.getPrinterSize()),
      ]
        .filter(Boolean)
        .join(' · '),
      icon: isBuiltIn ? 'printer-pos' : icon,
      selected: isSelected,
      onPress: this.handleOnPressBluetoothDevice,
      onPressSettings: hasPaper ? this.handleOnPressSettings : undefined,
    });
  }

  protected override header() {
    const { radio } = this.state;
    const notes = {
      none: texts.printer_management_hint,
      looking: texts.printer_management_looking,
      off: texts.printer_management_bluetooth_off,
      refused: texts.printer_management_refused,
    };
    return (
      <View style={[this.theme.tablet_center, this.styles.note]}>
        {radio === 'looking' && <ActivityIndicator color={this.colors.primaryAccent} />}
        <Text style={this.styles.note_text}>{notes[radio]}</Text>
      </View>
    );
  }

  /**
   * The permission component must be drawn along with the board, as its `onPermissionLoaded` is
   * what sets off the first scan. The test button appears only once a printer is chosen.
   */
  override renderBoard() {
    const { selected, isResting } = this.state;
    return (
      <>
        {super.renderBoard()}
        {selected && (
          <BottomBar>
            <ButtonComponent
              title={texts.printer_management_test}
              inverse
              disabled={isResting}
              onPress={this.handleOnPressPrintTest}
              testID="printer-manager-print-test"
            />
          </BottomBar>
        )}
        <PaperSizeSelectorComponent
          ref={this.paperSheet}
          onChange={this.handleOnBluetoothDeviceSettingsChanged}
          testID="printer-manager-bluetooth-device-settings-changed"
        />
        <PermissionRequestComponent
          ref={this.permission}
          permission={Permissions.BLUETOOTH}
          onPermissionLoaded={this.handleOnPermissionLoaded}
        />
      </>
    );
  }
}

export default withAppearance(PrinterManageView, styles);
