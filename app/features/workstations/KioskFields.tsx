/*
 * Draws the kiosk part of a workstation's form: its customer, its customer display, its extra
 * items and two groups of switches. The settings belong to the parent: they are read from `kiosk`,
 * and each change goes out through `onChange`. The state here holds only what the settings lack,
 * which is the customer's record behind the stored ID and the displays to choose from. Both are
 * read once, after mounting.
 */
import React from 'react';
import CustomerPicker from '@/features/customers/CustomerPicker';
import { CustomerManager } from '@/features/draft/caches/CustomerManager/CustomerManager';
import { PaymentManager } from '@/features/payments/PaymentManager';
import { error } from '@/foundation/logs/errors';
import { session } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { workstationDevices } from '@/foundation/texts/workstations/workstationDevices';
import type { Item } from '@/models/catalog/Item';
import type { Customer } from '@/models/customers/Customer';
import type { CustomerDisplayRecord } from '@/models/devices/CustomerDisplay';
import type { KioskSettings } from '@/models/workstations/Workstation';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import ChoiceField from '@/ui/controls/ChoiceField';
import PressField from '@/ui/controls/PressField';
import SwitchRowComponent from '@/ui/lists/SwitchRowComponent';
import Section from '@/ui/parts/Section';
import KioskItemPicker from './KioskItemPicker';

const texts = textsOf(workstationDevices);

interface KioskFieldsProps {
  kiosk: KioskSettings;
  /**
   * Gets only the settings that changed, so the receiver has to merge them into those it holds.
   */
  onChange: (change: Partial<KioskSettings>) => void;
}

interface KioskFieldsState {
  customer: Customer | null;
  displays: CustomerDisplayRecord[];
}

interface Switch {
  /**
   * The setting that the switch reads and writes; it also ends the test ID.
   */
  name: keyof KioskSettings;
  /**
   * Takes the texts as an argument, so a caption is looked up when the switch is drawn and not
   * when the module loads.
   */
  titleOf: (all: typeof texts) => string;
  /** On until its owner switches it off. */
  isUsual?: boolean;
}

/** What its customers are asked before they order. */
const questions: Switch[] = [
  { name: 'showPhoneNumber', titleOf: texts => texts.kiosk_ask_phone, isUsual: true },
  { name: 'showName', titleOf: texts => texts.kiosk_ask_name, isUsual: true },
  { name: 'showEmail', titleOf: texts => texts.kiosk_ask_email, isUsual: true },
  { name: 'allowLanguageSelection', titleOf: texts => texts.kiosk_ask_language },
  { name: 'loyaltyPromptEnabled', titleOf: texts => texts.kiosk_ask_loyalty },
];

/**
 * Of these only the tip starts switched on while its setting is missing.
 */
const ends: Switch[] = [
  { name: 'tipsEnabled', titleOf: texts => texts.kiosk_ask_tip, isUsual: true },
  { name: 'paymentRequired', titleOf: texts => texts.kiosk_payment_required },
  { name: 'allowPayAtCounter', titleOf: texts => texts.kiosk_pay_at_counter },
  { name: 'forceCustomerDisplayPayment', titleOf: texts => texts.kiosk_display_payment },
  { name: 'requireOrderCompletion', titleOf: texts => texts.kiosk_order_completion },
];

/** How a self-service kiosk treats those who order at it. */
class KioskFields extends BaseComponent<KioskFieldsProps, KioskFieldsState> {
  override state: KioskFieldsState = { customer: null, displays: [] };
  private customers = React.createRef<InstanceType<typeof CustomerPicker>>();
  private items = React.createRef<InstanceType<typeof KioskItemPicker>>();

  /**
   * The two reads do not wait for each other. A customer who can't be read is logged and leaves
   * the field empty; displays are asked for only when a business is known.
   */
  override componentDidMount() {
    const businessId = session().getOwner()?.businessId;
    this.findCustomer().catch(failure => error('WorkstationDetailView/loadData', failure));
    if (businessId)
      PaymentManager.getInstance()
        .getCustomerDisplays(businessId)
        .then(displays => this.setState({ displays }));
  }

  /** Whoever sells to strangers at the till has a customer for them already. */
  private async findCustomer() {
    const customers = CustomerManager.getInstance();
    const { customerId } = this.props.kiosk;
    // Both branches give a list, so one destructuring serves the stored ID and the default
    // customer alike; an empty list leaves `customer` undefined.
    const [customer] = customerId
      ? [await customers.getById(customerId)]
      : await customers.retrieveCustomers({ default: true, limit: 1 });
    // Somebody may have picked a customer while this was being read, and that choice stays.
    if (!customer || this.state.customer) return;
    // A stored ID needs its record only for the name on screen. A default customer goes through
    // `choose`, so that the settings receive the ID as well.
    if (customerId) this.setState({ customer });
    else this.choose(customer);
  }

  private choose(customer: Customer) {
    this.setState({ customer });
    this.props.onChange({ customerId: customer.id });
  }

  /**
   * Opens with nobody chosen and takes the first entry of the answer.
   */
  handleOnPressCustomer = () => this.customers.current?.present([], ([{ customer }]) => this.choose(customer));

  handleOnPressItems = () => {
    const chosen = (this.props.kiosk.additionalItems ?? []).map(id => ({ id }) as Item);
    // Items without an ID are dropped: IDs 4, null and 7 are stored as 4 and 7.
    this.items.current?.present(chosen, items =>
      this.props.onChange({ additionalItems: items.flatMap(({ id }) => (id === null ? [] : [id])) }),
    );
  };

  /**
   * `??` lets a stored false win over `isUsual`: with `tipsEnabled` missing the switch is on, with
   * false it is off. The comparison with true is needed because some settings are not booleans.
   */
  private renderSwitch = ({ name, titleOf, isUsual = false }: Switch) => (
    <SwitchRowComponent
      key={name}
      title={titleOf(texts)}
      active={(this.props.kiosk[name] ?? isUsual) === true}
      onChange={active => this.props.onChange({ [name]: active })}
      testID={`workstation-detail-${name}`}
    />
  );

  override render() {
    const { kiosk, onChange } = this.props;
    const { customer, displays } = this.state;
    // Zero is shown as an empty text and not as "0".
    const count = kiosk.additionalItems?.length ?? 0;
    return (
      <>
        <Section title={texts.workstation_kiosk_title} fields>
          <PressField
            text={customer?.getFullName() ?? ''}
            placeholder={texts.kiosk_customer}
            onPress={this.handleOnPressCustomer}
            testID="workstation-detail-customer"
          />
          <ChoiceField
            value={kiosk.customerDisplayId ?? null}
            onChange={customerDisplayId => onChange({ customerDisplayId })}
            options={[
              { title: texts.kiosk_no_display, value: null },
              ...displays.map(({ id, name }) => ({ title: name ?? '', value: id })),
            ]}
            placeholder={texts.kiosk_display}
            testID="workstation-detail-display"
          />
          <PressField
            text={count ? String(count) : ''}
            placeholder={texts.kiosk_extras}
            onPress={this.handleOnPressItems}
            testID="workstation-detail-extras"
          />
        </Section>
        <Section title={texts.kiosk_questions}>{questions.map(this.renderSwitch)}</Section>
        <Section title={texts.kiosk_end}>{ends.map(this.renderSwitch)}</Section>
        <CustomerPicker ref={this.customers} />
        <KioskItemPicker ref={this.items} />
      </>
    );
  }
}

export default withAppearance(KioskFields);
