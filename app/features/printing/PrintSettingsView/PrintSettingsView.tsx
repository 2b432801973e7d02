/*
 * Shows the printing settings of this device as a page of switches. `loadData` reads the device's
 * preferences into `state.on`, when the page opens, on each focus and after a change; `read`
 * answers from there and `write` stores through `keep`. The one option of the business goes to the
 * base class both ways. `sections` derives its rows from the same state, so a switch can make
 * other rows come and go.
 */
import { DeveloperConstants } from '@/foundation/DeveloperConstants';
import type { Owner } from '@/foundation/session';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import { textsOf } from '@/foundation/texts/Localization';
import { printerSettings } from '@/foundation/texts/printers/printerSettings';
import { tagStations } from '@/foundation/texts/tags/tagStations';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { type SettingSection, SettingsPage } from '@/ui/archetypes/SettingsPage';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import { getBluetoothDevice, hasPrinterCapabilities } from '../printers';
import { getIntegratedPrinterDevice } from '../transports/integrated';

const texts = textsOf(printerSettings, tagStations);

/** Kept on this device: each till has a printer of its own. */
const PREFERENCES = [
  'PRINTER_CAPABILITIES',
  'PRINTER_AUTOMATIC',
  'PRINTER_DRAWER',
  'PRINTER_DRAWER_LOCAL',
  'PRINTER_DRAWER_AFTER',
  'PRINTER_TRANSACTION_RECEIPT',
  'PRINTER_ORDER_QR_COMPATIBILITY',
  'PRINTER_EMULATE_CENTER_ALIGNMENT',
] as const;
/**
 * The list gives both this type and the reads in `loadData`. A name added there is loaded without
 * further code, but needs an entry of the same name in ApplicationPreference.
 */
type Preference = (typeof PREFERENCES)[number];
/** The other one is an option of the business. */
type Setting = Preference | 'ASK_HOW_TO_RECEIVE_RECEIPT';

interface Extra {
  /**
   * The settings that are switched on; a name that is absent counts as off. `loadData` puts only
   * preferences here, not the option of the business.
   */
  on: readonly Setting[];
  printerName: string | null;
  hasOwnPrinter: boolean;
}

/**
 * Whatever is not the one exception counts as a preference. A second option of the business has to
 * be excluded here too, or `write` would keep it on the device.
 */
const isPreference = (setting: Setting): setting is Preference => setting !== 'ASK_HOW_TO_RECEIVE_RECEIPT';
const store = () => DatabaseManager.getInstance();

/** What this device prints, and when it opens the drawer. */
class PrintSettingsView extends SettingsPage<Setting, ScreenProps & { embedded?: boolean }, Extra> {
  about() {
    return { name: 'PrintSettingsView', title: texts.printer_settings, testID: 'print-settings' };
  }
  /**
   * What holds until the first load is done: every preference is off, so the rows that depend on
   * printing are still hidden.
   */
  protected override extra(): Extra {
    return { on: [], printerName: null, hasOwnPrinter: false };
  }

  override componentDidMount() {
    this.loadData();
    // Back from the list of printers.
    this.props.navigation.addListener('focus', this.loadData);
  }

  /**
   * An arrow function, because the focus listener receives it without its object and it still
   * needs `this`.
   */
  loadData = async () => {
    // The order matters: the two printers come first, and the rest follows the order of
    // PREFERENCES, so that an index in one fits the other.
    const [printer, own, ...values] = await Promise.all([
      getBluetoothDevice(),
      getIntegratedPrinterDevice(),
      ...PREFERENCES.map(name => store().getPreference(ApplicationPreference[name])),
    ]);
    // Anything but BOOLEAN_TRUE is off, a value never stored included. If only `values[1]` is
    // true, the result is `['PRINTER_AUTOMATIC']`.
    const on = PREFERENCES.filter((_, at) => values[at] === DeveloperConstants.BOOLEAN_TRUE);
    // The cast silences the type check of setState, so the compiler will not notice a misspelt
    // name here.
    this.setState({ on, printerName: printer?.name ?? null, hasOwnPrinter: !!own } as never);
  };

  private isOn = (setting: Preference) => this.state.on.includes(setting);

  protected override read(setting: Setting) {
    return isPreference(setting) ? this.isOn(setting) : super.read(setting);
  }

  /**
   * Stores first and then reads everything again, so the switches show what the database holds and
   * not merely what was pressed. The option of the business leaves at the first line and needs no
   * reload.
   */
  protected override async write(owner: Owner, setting: Setting, active: boolean) {
    if (!isPreference(setting)) return super.write(owner, setting, active);
    await this.keep(setting, active);
    // A drawer that is not opened hangs nowhere.
    if (setting === 'PRINTER_DRAWER' && !active) await this.keep('PRINTER_DRAWER_LOCAL', false);
    await this.loadData();
  }

  /**
   * The database is written before the two steps that follow, so whatever they read from it is
   * already the new value. The local drawer is also handed to the running session, which would
   * otherwise keep its earlier setting.
   */
  private async keep(setting: Preference, active: boolean) {
    const { BOOLEAN_TRUE, BOOLEAN_FALSE } = DeveloperConstants;
    await store().setPreference(ApplicationPreference[setting], active ? BOOLEAN_TRUE : BOOLEAN_FALSE);
    if (setting === 'PRINTER_DRAWER_LOCAL') ApplicationManager.getInstance().setPrinterDrawerLocal(active);
    if (setting === 'PRINTER_CAPABILITIES') await hasPrinterCapabilities();
  }

  /**
   * Returns the handler instead of navigating, so that a row can take it as it is.
   */
  private open = (screen: 'printer_manage' | 'printer_receipt_upload' | 'tag_manager') => () =>
    navigate(this.props.navigation, screen);

  sections(): SettingSection<Setting>[] {
    // Conditions add up, and a row whose condition fails leaves `false` in its place. With
    // printing off, the drawer and trouble sections hold no row at all, even if PRINTER_DRAWER is
    // still stored as on: hiding a row does not clear its value.
    const doesPrint = this.isOn('PRINTER_CAPABILITIES');
    const hasDrawer = this.isOn('PRINTER_DRAWER');
    return [
      {
        rows: [
          {
            icon: 'printer-outline',
            title: texts.printer_management,
            subtitle: this.state.printerName ?? texts.printer_settings_none,
            open: this.open(Screens.PRINTER_MANAGE),
          },
          { icon: 'silverware-fork-knife', title: texts.tags_title, open: this.open(Screens.TAG_MANAGER) },
          {
            icon: 'image-outline',
            title: texts.printer_receipt_upload_title,
            open: this.open(Screens.PRINTER_RECEIPT_UPLOAD),
          },
        ],
      },
      {
        title: texts.printer_settings,
        rows: [
          { option: 'PRINTER_CAPABILITIES', title: texts.printer_settings_capabilities },
          doesPrint && {
            option: 'PRINTER_AUTOMATIC',
            title: texts.printer_settings_automatic,
            subtitle: texts.printer_settings_automatic_text,
          },
          doesPrint && {
            option: 'PRINTER_TRANSACTION_RECEIPT',
            title: texts.printer_settings_transaction,
            subtitle: texts.printer_settings_transaction_text,
          },
          {
            option: 'ASK_HOW_TO_RECEIVE_RECEIPT',
            title: texts.printer_settings_ask,
            subtitle: texts.printer_settings_ask_text,
          },
        ],
      },
      {
        title: texts.printer_settings_drawer_section,
        rows: [
          doesPrint && { option: 'PRINTER_DRAWER', title: texts.printer_settings_drawer },
          doesPrint && hasDrawer && { option: 'PRINTER_DRAWER_AFTER', title: texts.printer_settings_drawer_after },
          doesPrint &&
            hasDrawer &&
            this.state.hasOwnPrinter && { option: 'PRINTER_DRAWER_LOCAL', title: texts.printer_settings_drawer_local },
        ],
      },
      {
        title: texts.printer_settings_trouble_section,
        rows: [
          doesPrint && {
            option: 'PRINTER_ORDER_QR_COMPATIBILITY',
            title: texts.printer_settings_qr,
            subtitle: texts.printer_settings_qr_text,
          },
          doesPrint && {
            option: 'PRINTER_EMULATE_CENTER_ALIGNMENT',
            title: texts.printer_settings_center,
            subtitle: texts.printer_settings_center_text,
          },
        ],
      },
    ];
  }
}

export default withAppearance(PrintSettingsView);
