/*
 * Lists the merchant accounts of the current owner and leads to the summary of one or to the ways
 * of adding another. Both go through open, which tells them apart by whether it is given a
 * merchant. The ways are offered in an action sheet that is drawn next to the list and reached
 * through a ref, and what is offered depends on the country of the business.
 */
import React from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import { TerminalsApi } from '@/api/terminals';
import { getPrettyProcessorProvider } from '@/foundation/captions/documentAttributes';
import { EventType } from '@/foundation/EventManager';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { cardProviders } from '@/foundation/texts/payments/cardProviders';
import { merchants } from '@/foundation/texts/payments/merchants';
import type { ProcessorMerchant } from '@/models/payments/ProcessorMerchant';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { isDominican } from '@/shell/session/entity';
import ActionSheet from '@/ui/archetypes/ActionSheet';
import { RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import { canConfigureCardMerchant } from './merchantRights';

const texts = textsOf(cardProviders, merchants);

/** The accounts at card processors. */
class MerchantManagerView extends RecordList<ProcessorMerchant> {
  /**
   * Filled once renderBoard has mounted the sheet; open uses it to present the choices.
   */
  private ways = React.createRef<InstanceType<typeof ActionSheet>>();

  about() {
    return {
      name: 'MerchantManagerView',
      title: texts.merchant_title,
      testID: 'merchant-manager',
      empty: texts.merchant_empty,
      emptyText: texts.merchant_empty_text,
      icon: 'credit-card-fast',
      add: texts.merchant_add,
      event: 'MERCHANT_CHANGED',
    } as const;
  }

  override componentDidMount() {
    super.componentDidMount();
    // A merchant may change through the signup at GoDaddy as well, which has an event of its own
    // besides the one named in about. Either way the list is loaded anew instead of being patched.
    this.listen(EventType.GODADDY_ONBOARDING, () => this.pages.load('refresh'));
  }

  fetch({ userId, businessId }: Owner) {
    return ConnectionManager.getInstance(TerminalsApi).anew().retrieveMerchants(userId, businessId);
  }

  /**
   * The same right decides here whether an account can be added and, on the page of card
   * providers, whether the signup button is drawn.
   */
  protected override canAdd() {
    return canConfigureCardMerchant();
  }

  /**
   * The provider moves up when there is no description, so it is not shown twice: "Bar", Stripe
   * and 42 give "Bar" over "Stripe · 42", and without "Bar" it is "Stripe" over "42". A processor
   * without a pretty name appears under its raw one.
   */
  row(merchant: ProcessorMerchant) {
    const { description, processor, mid } = merchant;
    const provider = getPrettyProcessorProvider(processor) || processor;
    return new OptionRowComponent({
      icon: 'credit-card-outline',
      title: description || provider || '',
      subtitle: [description && provider, mid].filter(Boolean).join(' · '),
      onPress: () => this.open(merchant),
      fixedHeight: true,
      testID: 'merchant-manager-merchant',
    });
  }

  /**
   * Null stands for an account that does not exist yet, so the sheet with the ways to get one is
   * presented instead of a summary.
   */
  open(merchant: ProcessorMerchant | null) {
    const { navigation } = this.props;
    if (merchant)
      return navigate(navigation, Screens.MERCHANT_SUMMARY, { merchantSerialized: merchant.getSerialized() });
    return this.ways.current?.present({
      actions: [
        {
          title: getPrettyProcessorProvider('stripe'),
          icon: 'credit-card-outline',
          onPress: () => navigate(navigation, Screens.MERCHANT_STRIPE_ACCOUNT, {}),
        },
        // It serves Dominican businesses only.
        ...(isDominican()
          ? [
              {
                title: getPrettyProcessorProvider('azul'),
                icon: 'credit-card-outline',
                onPress: () => navigate(navigation, Screens.PAYMENT_CONFIGURATION_AZUL),
              },
            ]
          : []),
        {
          title: texts.card_provider_others,
          icon: 'credit-card-multiple-outline',
          onPress: () => navigate(navigation, Screens.CARD_PAYMENT_PROVIDER, {}),
        },
      ],
    });
  }

  /**
   * Without the sheet in this tree the ref would stay null, and the optional call in open would
   * silently do nothing.
   */
  override renderBoard() {
    return (
      <>
        {super.renderBoard()}
        <ActionSheet ref={this.ways} testID="merchant-manager-way" />
      </>
    );
  }
}

export default withAppearance(MerchantManagerView);
