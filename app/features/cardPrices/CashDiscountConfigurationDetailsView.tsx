/*
 * Loads and edits the cash discount of the current owner. The rates, the entity options and the
 * surcharge policy are fetched together, and the sections stay empty until all three are there, or
 * give way to a retry card if one fails. Typed rates and the net switch pass through keep, which
 * works out the dependent cost and marks the page as edited; that mark brings up the save button.
 * Every saved change, by switch or by button, also drops the cached discount settings through
 * forget.
 */
import React from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import { EntityOptionsApi } from '@/api/entityOptions';
import { PaymentsApi } from '@/api/payments';
import { TendersApi } from '@/api/tenders';
import { CashDiscountSettingsManager } from '@/features/draft/caches/CashDiscountSettingsManager';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { hasReference } from '@/foundation/logs/ServerError';
import { session } from '@/foundation/session';
import { cardPrices } from '@/foundation/texts/cardPrices';
import { input } from '@/foundation/texts/input';
import { textsOf } from '@/foundation/texts/Localization';
import { page } from '@/foundation/texts/page';
import type { SurchargePolicy } from '@/models/prices/SurchargeSettings';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { type SettingSection, SettingsPage } from '@/ui/archetypes/SettingsPage';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import AmountField from '@/ui/controls/AmountField';
import SwitchRowComponent from '@/ui/lists/SwitchRowComponent';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';
import { BothCostsRow } from './BothCostsRow';
import { computeCashDiscountProcessingNetValue } from './cardCosts';

const texts = textsOf(cardPrices, input, page);
const settings = () => CashDiscountSettingsManager.getInstance();

type Option = 'CASH_DISCOUNT' | 'CREDIT_CARD_PRICE_INCLUDED';

interface Extra {
  /** Without what the server has, a save would blank it. */
  loading: 'waits' | 'failed' | null;
  /** Fractions; the second is null where nobody has told it. */
  rate: number | null;
  /**
   * What processing costs, sent to the server as null while it is empty, unlike the rate, which is
   * then sent as 0.
   */
  processingRate: number | null;
  /** The cost follows the rate as it is typed. */
  processingNetAdjustment: boolean;
  /** The rates differ from what is saved. */
  isEdited: boolean;
  /**
   * Read only to decide on the warning about both costs and to fill its example; this page never
   * changes it.
   */
  surcharge: SurchargePolicy | null;
}

/** Whether and how much more than cash a card pays. The switches save themselves, the rates are typed and then saved. */
class CashDiscountConfigurationDetailsView extends SettingsPage<Option, ScreenProps, Extra> {
  /**
   * Lets the save ask the field itself whether its content is valid, which the rate in the state
   * can't tell.
   */
  private rateField = React.createRef<AmountField>();

  about() {
    return {
      name: 'CashDiscountConfigurationDetailsView',
      title: texts.word_cash_discount,
      testID: 'cash-discount',
    };
  }
  protected override extra(): Extra {
    const rates = { rate: null, processingRate: null, processingNetAdjustment: false, isEdited: false };
    return { loading: 'waits', ...rates, surcharge: null };
  }

  override componentDidMount() {
    this.loadData();
  }

  /** Whoever has never given a discount has no rates yet; any other failure says nothing about them. */
  private async readRates(userId: number | null, businessId: number | null) {
    try {
      return await ConnectionManager.getInstance(PaymentsApi).anew().retrieveCashDiscountSetting(userId, businessId);
    } catch (failure) {
      // Null stands for a discount that was never set up and lets the rest of the loading go on.
      // Anything else is thrown again, which fails the whole load, so that empty fields can't be
      // taken for the saved rates.
      if (hasReference(failure, ErrorReferences.CASH_DISCOUNT_NOT_FOUND)) return null;
      throw failure;
    }
  }

  /**
   * Runs at mounting and again from the retry card. A retry doesn't set loading back to 'waits',
   * so the card stays until a load succeeds.
   */
  loadData = async () => {
    const owner = session().getOwner();
    if (!owner) return;
    const { userId, businessId } = owner;
    const api = ConnectionManager.getInstance(EntityOptionsApi, TendersApi);
    const isLoaded = await this.load(
      'CashDiscountConfigurationDetailsView/loadData',
      () =>
        Promise.all([
          this.readRates(userId, businessId),
          api.retrieveEntityOptions(userId, businessId),
          api.retrieveSurchargePolicy(userId, businessId),
        ]),
      ([held, options, surcharge]) => {
        ApplicationManager.getInstance().applyEntityOptionsLocally(userId, businessId, options);
        // A missing discount and missing values both end as null, while a saved rate of 0 stays 0.
        const { rate = null, processingRate = null } = held ?? {};
        this.setState({ rate, processingRate, surcharge, isEdited: false, loading: null });
      },
    );
    if (!isLoaded) this.setState({ loading: 'failed' });
  };

  // What people do -------------------------------------------------------------------------------------------------------

  private keep(change: Partial<Pick<Extra, 'rate' | 'processingRate' | 'processingNetAdjustment'>>) {
    // The updater form builds on the latest state, so changes that follow each other closely don't
    // overwrite one another.
    this.setState(now => {
      const next = { ...now, ...change };
      // With the net switch on, the cost is worked out anew at each change, whatever it was
      // before: a rate of 0.04 gives 0.0384, and an empty rate counts as 0. Switching it off
      // leaves the last computed cost in place for editing.
      const processingRate = next.processingNetAdjustment
        ? computeCashDiscountProcessingNetValue(next.rate ?? 0)
        : next.processingRate;
      // Once set, the mark stays even if the old value is typed again; only loading or saving
      // clears it. Turning the net switch counts as an edit only if it alters the cost.
      const isEdited = now.isEdited || next.rate !== now.rate || processingRate !== now.processingRate;
      return { ...next, processingRate, isEdited };
    });
  }

  /** The next sale asks again, whichever of the settings has changed. */
  private forget = () => {
    const owner = session().getOwner();
    settings().invalidateCache(owner?.userId, owner?.businessId);
  };

  handleOnPressContinue = () => {
    const owner = session().getOwner();
    if (!owner) return;
    // The rate has to be valid only while the discount is on; with it off, an empty rate may be
    // saved. A field that isn't mounted counts as invalid.
    if (this.read('CASH_DISCOUNT') && !this.rateField.current?.isValid()) {
      this.dialogComponent.current?.present({ title: texts.input_generic_error });
      return;
    }
    const { rate, processingRate } = this.state;
    this.act(
      'CashDiscountConfigurationDetailsView/handleOnPressContinue',
      () =>
        ConnectionManager.getInstance(PaymentsApi).updateCashDiscountSettings(
          owner.userId,
          owner.businessId,
          rate ?? 0,
          processingRate,
        ),
      () => {
        // The cache goes first, then the save button with the edited mark, and the toast comes
        // last.
        this.forget();
        this.setState({ isEdited: false });
        this.toastComponent.current?.present(texts.page_saved, 'positive');
      },
    );
  };

  // What is seen ---------------------------------------------------------------------------------------------------------

  protected override main() {
    // Without an edit there is no main button at all, so unchanged rates can't be sent.
    if (!this.state.isEdited) return null;
    return { title: texts.card_prices_save, onPress: this.handleOnPressContinue, testID: 'cash-discount-save' };
  }

  /**
   * Both fields take and give fractions. The processing rate is locked while the net switch is on,
   * since keep would replace anything typed there at once.
   */
  private renderRates() {
    const { rate, processingRate, processingNetAdjustment } = this.state;
    return [
      <AmountField
        key="rate"
        ref={this.rateField}
        kind="rate"
        value={rate}
        onChange={value => this.keep({ rate: value })}
        placeholder={texts.card_prices_rate}
        required={this.read('CASH_DISCOUNT')}
        testID="cash-discount-rate"
      />,
      <AmountField
        key="processing"
        kind="rate"
        value={processingRate}
        onChange={value => this.keep({ processingRate: value })}
        placeholder={texts.card_prices_processing}
        editable={!processingNetAdjustment}
        testID="cash-discount-processing-rate"
      />,
    ];
  }

  sections(): SettingSection<Option>[] {
    const { loading, rate, surcharge, processingNetAdjustment } = this.state;
    // This has to come before the check for any loading state, because 'failed' is truthy too and
    // would otherwise leave the page empty.
    if (loading === 'failed')
      return [
        {
          bare: true,
          rows: [
            <InfoCardComponent
              key="failed"
              icon="cloud-off-outline"
              title={texts.page_not_loaded}
              buttonTitle={texts.word_retry}
              onPress={this.loadData}
            />,
          ],
        },
      ];
    if (loading) return [];
    // The warning needs the discount on, a rate other than 0 and an enabled surcharge. It takes
    // the rate from the state, so its example follows the typing before anything is saved.
    return [
      {
        rows: [
          {
            option: 'CASH_DISCOUNT',
            title: texts.card_prices_discount_on,
            subtitle: texts.card_prices_discount_on_text,
            after: this.forget,
          },
          {
            option: 'CREDIT_CARD_PRICE_INCLUDED',
            title: texts.card_prices_included,
            subtitle: texts.card_prices_included_text,
            after: this.forget,
          },
          this.read('CASH_DISCOUNT') && !!rate && !!surcharge?.enabled && (
            <BothCostsRow key="both" rate={rate} surcharge={surcharge} />
          ),
        ],
      },
      { title: texts.card_prices_rates, fields: true, rows: this.renderRates() },
      {
        rows: [
          <SwitchRowComponent
            key="net"
            title={texts.card_prices_net}
            subtitle={texts.card_prices_net_text}
            active={processingNetAdjustment}
            onChange={active => this.keep({ processingNetAdjustment: active })}
            testID="cash-discount-net"
          />,
        ],
      },
    ];
  }
}

export default withAppearance(CashDiscountConfigurationDetailsView);
