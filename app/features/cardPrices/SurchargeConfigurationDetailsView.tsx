/*
 * Edits the surcharge on credit card payments as a record form, with a switch, a rate and a fixed
 * amount. The form's draft starts from begin and fetch, the bound fields change it, and save sends
 * it to the server. Beside this the page loads the card rate of the cash discount, which serves
 * only to warn when both make cards dearer.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { TendersApi } from '@/api/tenders';
import { loadCardRate } from '@/features/draft/cardRate';
import { error } from '@/foundation/logs/errors';
import { type Owner, session } from '@/foundation/session';
import { cardPrices } from '@/foundation/texts/cardPrices';
import { textsOf } from '@/foundation/texts/Localization';
import { SurchargeSettings } from '@/models/prices/SurchargeSettings';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import AmountField from '@/ui/controls/AmountField';
import SwitchRowComponent from '@/ui/lists/SwitchRowComponent';
import Pair from '@/ui/parts/Pair';
import Section from '@/ui/parts/Section';
import { BothCostsRow } from './BothCostsRow';

const texts = textsOf(cardPrices);
const api = () => ConnectionManager.getInstance(TendersApi);

/** What is added to a payment by credit card. */
class SurchargeConfigurationDetailsView extends RecordForm<SurchargeSettings, ScreenProps, { cardRate: number }> {
  about() {
    return { name: 'SurchargeConfigurationDetailsView', title: texts.word_surcharge, testID: 'surcharge' };
  }
  begin() {
    return new SurchargeSettings();
  }
  /**
   * At 0 the warning stays hidden, so nothing flashes up before the card rate is known.
   */
  protected override extra() {
    return { cardRate: 0 };
  }

  /** What is 0 has not been set: its field is empty. */
  protected override async fetch({ userId, businessId }: Owner) {
    const settings = await api().retrieveSurchargeSettings(userId, businessId);
    return settings.copyWith({ rate: settings.rate || null, fixed: settings.fixed || null });
  }

  override componentDidMount() {
    super.componentDidMount();
    // Loaded apart from the settings, so a failure is only logged and the form remains usable.
    const owner = session().getOwner();
    // It is only for a warning.
    loadCardRate(owner?.userId, owner?.businessId)
      .then(cardRate => this.setState({ cardRate }))
      .catch(failure => error('SurchargeConfigurationDetailsView/loadCardRate', failure));
  }

  /**
   * The reverse of fetch: fields left empty go back to the server as 0.
   */
  save({ userId, businessId }: Owner, { fixed, rate, enabled }: SurchargeSettings) {
    return api().updateSurchargeSettings(userId, businessId, fixed ?? 0, rate ?? 0, enabled);
  }

  fields() {
    const { draft, cardRate } = this.state;
    // Either value is enough. Only when the surcharge is on and both are empty or 0 do both fields
    // show the message; filling one clears it from both.
    const required = draft.enabled && !draft.rate && !draft.fixed && texts.card_prices_surcharge_missing;
    // The warning gets the draft, so its example follows unsaved edits. Unlike the card rate,
    // which is a fraction, the surcharge rate is a percentage: 0.04 and 3 turn 100 into 104 and
    // then 107.12.
    return (
      <>
        <Section>
          <SwitchRowComponent
            {...this.bindSwitch('enabled')}
            title={texts.card_prices_surcharge_on}
            subtitle={texts.card_prices_surcharge_on_text}
          />
          {draft.enabled && cardRate > 0 && <BothCostsRow rate={cardRate} surcharge={draft} />}
        </Section>
        <Section fields>
          <Pair>
            <AmountField
              {...this.bindValue('rate')}
              kind="measure"
              placeholder={texts.card_prices_surcharge_rate}
              required={required}
            />
            <AmountField
              {...this.bindValue('fixed')}
              placeholder={texts.card_prices_surcharge_fixed}
              required={required}
            />
          </Pair>
        </Section>
      </>
    );
  }
}

export default withAppearance(SurchargeConfigurationDetailsView);
