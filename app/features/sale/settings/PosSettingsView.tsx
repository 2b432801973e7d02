import { View } from 'react-native';
import { RevenueCenterManager } from '@/features/business/RevenueCenterManager';
import { getOrderTypeAttributes } from '@/foundation/captions/orderAttributes';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { saleSettings } from '@/foundation/texts/sales/saleSettings';
import { sequence } from '@/foundation/texts/sequence';
import { EntityOptionReference } from '@/models/accounts/EntityOption';
import type { RevenueCenter } from '@/models/business/RevenueCenter';
import { OrderType } from '@/models/orders/values';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen } from '@/shell/navigation/screenFiles';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { type SettingSection, SettingsPage } from '@/ui/archetypes/SettingsPage';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import AmountField from '@/ui/controls/AmountField';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import SelectRow from '@/ui/lists/SelectRow';
import { isUseful, type SaleSwitch, titleKeyOf } from './saleSwitches';

const texts = textsOf(saleSettings, sequence);
const application = () => ApplicationManager.getInstance();

type Option = SaleSwitch | 'TRANSACTION_REFUND_POLICY_DAYS' | 'DEFAULT_ORDER_TYPE';
interface Extra {
  /** What is typed and not saved yet. */
  days: { value: number | null } | null;
  revenueCenters: RevenueCenter[];
}

const styles = (_colors: Palette) => ({
  days: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 24, paddingVertical: 16 },
  days_field: { flex: 1 },
});

/** How the business sells, and in which revenue centre this device does. */
class PosSettingsView extends SettingsPage<Option, ScreenProps, Extra> {
  about() {
    return { name: 'PosSettingsView', title: texts.sale_settings, testID: 'sale-settings' };
  }
  protected override extra(): Extra {
    return { days: null, revenueCenters: [] };
  }

  override componentDidMount() {
    const businessId = application().getBusiness()?.id;
    if (businessId)
      this.load(
        'PosSettingsView/loadRevenueCenters',
        () => RevenueCenterManager.getInstance().load(businessId),
        revenueCenters => this.setState({ revenueCenters }),
        { quiet: true },
      );
  }

  private choose = (option: Option, text: string) =>
    this.save(option, ({ userId, businessId }) =>
      application().updateEntityOption(userId, businessId, EntityOptionReference[option], !!text, text),
    );

  handleOnPressSaveDays = async () => {
    const { days } = this.state;
    const isSaved = await this.choose('TRANSACTION_REFUND_POLICY_DAYS', String(days?.value || ''));
    // What was typed since is not saved yet.
    if (isSaved) this.setState(now => ({ days: now.days === days ? null : now.days }));
  };

  handleOnChangeRevenueCenter = (id: number | null) =>
    this.act(
      'PosSettingsView/handleOnChangeRevenueCenter',
      () => application().setDefaultRevenueCenterId(id),
      () => this.forceUpdate(),
    );

  private switches = (...options: SaleSwitch[]) =>
    options.filter(isUseful).map(option => {
      const title = titleKeyOf(option);
      return { option, title: texts[title], subtitle: texts.getString(`${title}_text`) };
    });

  renderDefaultType() {
    const types = Object.values(OrderType).map(value => ({ title: getOrderTypeAttributes(value).text, value }));
    return (
      <SelectRow<string>
        key="type"
        title={texts.sale_settings_type}
        value={application().getEntityOption()?.getDefaultOrderType() ?? ''}
        options={[{ title: texts.sale_settings_type_last, value: '' }, ...types]}
        onChange={type => this.choose('DEFAULT_ORDER_TYPE', type)}
        testID="sale-settings-type"
      />
    );
  }

  renderRevenueCenter() {
    const chosen = application().getDefaultRevenueCenterId();
    const offered = this.state.revenueCenters.filter(({ id, archived }) => !archived || id === chosen);
    return (
      <SelectRow
        key="revenue-center"
        title={texts.sale_settings_revenue_center}
        value={chosen}
        options={[
          { title: texts.sale_settings_revenue_center_none, value: null },
          ...offered.map(({ id, name, archived }) => ({
            title: archived ? `${name ?? ''} (${texts.sale_settings_revenue_center_archived})` : (name ?? ''),
            value: id,
          })),
        ]}
        missing={texts.sale_settings_revenue_center_none}
        onChange={this.handleOnChangeRevenueCenter}
        testID="sale-settings-revenue-center"
      />
    );
  }

  renderRefundDays() {
    const { days, saving } = this.state;
    const held = application().getEntityOption()?.getTransactionRefundPolicyDays() ?? null;
    return (
      <View key="days" style={this.styles.days}>
        <AmountField
          kind="count"
          value={days ? days.value : held}
          onChange={value => this.setState({ days: { value } })}
          placeholder={texts.sale_settings_refund_days}
          style={this.styles.days_field}
          testID="sale-settings-days"
        />
        {days && (
          <ButtonComponent
            title={texts.word_save}
            onPress={this.handleOnPressSaveDays}
            loading={saving.includes('TRANSACTION_REFUND_POLICY_DAYS')}
            testID="sale-settings-days-save"
          />
        )}
      </View>
    );
  }

  sections(): SettingSection<Option>[] {
    const hasRefunds = canOpen(Screens.TRANSACTION_DETAIL);
    return [
      {
        title: texts.sale_settings_new,
        rows: [
          ...this.switches('ORDER_TYPE_REQUIRED'),
          this.read('ORDER_TYPE_REQUIRED') && this.renderDefaultType(),
          this.state.revenueCenters.length > 0 && this.renderRevenueCenter(),
          ...this.switches(
            'ASSIGNATION_REQUIRED',
            'COMMISSION_ASSIGNATION',
            'ORDER_ITEM_EDIT_AUTO_POPUP',
            'ALLOW_CREATE_CUSTOM_ITEM',
            'ORDER_ITEM_PREFERRED_WAREHOUSE',
          ),
        ],
      },
      {
        title: texts.sale_settings_payment,
        rows: this.switches(
          'TRANSACTION_SIGNATURE',
          'LIMIT_CUSTOMER_INTERACTION',
          'ASK_HOW_TO_RECEIVE_RECEIPT',
          'CASHIER_MODE_AUTO_SALES',
        ),
      },
      {
        title: texts.sale_settings_refunds,
        rows: [
          hasRefunds && this.renderRefundDays(),
          ...this.switches('ALLOW_TRANSACTION_OPERATIONS_WITHOUT_TERMINAL'),
        ],
      },
      {
        title: texts.sale_settings_orders,
        rows: [
          ...this.switches('ORDER_ONLINE_AUTO_APPROVE', 'ORDER_SEQUENCE_SYNC_BATCH', 'ORDER_SEQUENCE'),
          this.read('ORDER_SEQUENCE') && {
            title: texts.sequence_orders,
            open: () => navigate(this.props.navigation, Screens.ORDER_SEQUENCE_SETTINGS),
          },
        ],
      },
    ];
  }
}

export default withAppearance(PosSettingsView, styles);
