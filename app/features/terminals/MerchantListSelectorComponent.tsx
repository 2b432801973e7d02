/*
 * Offers the merchants that the session already holds in a sheet to pick from, and so makes no
 * request of its own. PickerSheet keeps the choice in its state, while this class supplies the
 * list, the wording and an extra row at the top for choosing none.
 */
import { textsOf } from '@/foundation/texts/Localization';
import { terminalSettings } from '@/foundation/texts/terminals/terminalSettings';
import type { ProcessorMerchant } from '@/models/payments/ProcessorMerchant';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { PickerSheet } from '@/ui/archetypes/PickerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';

const texts = textsOf(terminalSettings);

/**
 * An empty description counts as none, so the name becomes processor and number, such as "stripe
 * 42".
 */
const nameOf = ({ description, processor, mid }: ProcessorMerchant) => description || [processor, mid].join(' ');

/** Chooses the account at a card processor. An empty answer takes the choice back. */
class MerchantListSelectorComponent extends PickerSheet<ProcessorMerchant> {
  about() {
    return {
      name: 'MerchantListSelectorComponent',
      title: texts.terminals_merchants,
      empty: texts.terminals_none_here,
      icon: 'bank-outline',
      event: 'MERCHANT_CHANGED',
      testID: 'merchant-list-selector',
    } as const;
  }

  async fetch() {
    return ApplicationManager.getInstance().getMerchants();
  }

  /**
   * A description hides the number in the name, so it is added here; without a description it
   * simply occurs twice.
   */
  words(merchant: ProcessorMerchant) {
    return `${nameOf(merchant)} ${merchant.mid}`;
  }

  row(merchant: ProcessorMerchant, { selected, onPress }: { selected: boolean; onPress: () => void }) {
    return new OptionRowComponent({
      title: nameOf(merchant),
      subtitle: merchant.mid ?? undefined,
      selectable: true,
      selected,
      onPress,
      fixedHeight: true,
      style: this.theme.mh12,
      testID: 'merchant-list-selector-merchant',
    });
  }

  protected override head() {
    // With nothing chosen there is nothing to take back, so the row appears only after a choice.
    if (!this.state.chosen.length) return null;
    return (
      <OptionRowComponent
        title={texts.terminals_no_merchant}
        onPress={() => this.answer([])}
        style={this.theme.ph24}
        testID="merchant-list-selector-none"
      />
    );
  }
}

export default withAppearance(MerchantListSelectorComponent);
