/*
 * Offers to open the cash drawer by hand. Whether it may is worked out once after mounting, from
 * the person's permission and two stored printer preferences, and kept in state. Until that answer
 * is there, and whenever it is no, the action is missing. The part draws nothing itself.
 */
import { PrinterManager } from '@/features/printing/PrinterManager';
import { DeveloperConstants } from '@/foundation/DeveloperConstants';
import { error } from '@/foundation/logs/errors';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import { textsOf } from '@/foundation/texts/Localization';
import { sale } from '@/foundation/texts/sales/sale';
import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { type SaleAction, SalePart } from './SalePart';

const texts = textsOf(sale);

/** Whether there is a cash drawer that this person may open without a sale. */
async function canOpenDrawer(): Promise<boolean> {
  const { ALLOW_MANUAL_DRAWER_OPEN } = BusinessRolePermissionsEnum;
  // The permission comes first, so without it the preferences are not even read.
  if (!ApplicationManager.getInstance().hasProfessionalPermission(ALLOW_MANUAL_DRAWER_OPEN)) return false;
  const { PRINTER_CAPABILITIES, PRINTER_DRAWER } = ApplicationPreference;
  const read = (id: ApplicationPreference) => DatabaseManager.getInstance().getPreference(id);
  const stored = await Promise.all([read(PRINTER_CAPABILITIES), read(PRINTER_DRAWER)]);
  // Both preferences must hold exactly BOOLEAN_TRUE; one that holds anything else is enough to
  // refuse.
  return stored.every(value => value === DeveloperConstants.BOOLEAN_TRUE);
}

/** The cash drawer, opened by hand. */
export class Drawer extends SalePart<{ showOpenDrawer: boolean }> {
  override state = { showOpenDrawer: false };

  override componentDidMount() {
    void this.loadPrinterDrawerCapability();
  }

  private async loadPrinterDrawerCapability() {
    const isCurrent = this.turn('drawer');
    try {
      const showOpenDrawer = await canOpenDrawer();
      // Reading takes a while, so the answer is stored only if this turn is still the current one.
      if (isCurrent()) this.setState({ showOpenDrawer });
    } catch (failure) {
      // After a failure the state keeps its false, and the action stays hidden.
      error('OrderSaleView/loadPrinterDrawerCapability', failure);
    }
  }

  private open = () => this.props.till.act('OrderSaleView/openDrawer', PrinterManager.getInstance().openDrawer);

  override actions(): SaleAction[] {
    if (!this.state.showOpenDrawer) return [];
    return [{ title: texts.sale_open_drawer, icon: 'cash-register', color: 'launcherSlate', onPress: this.open }];
  }

  override render() {
    return null;
  }
}
