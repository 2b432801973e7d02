/*
 * Offers the banks that the application provides in a sheet that can be searched by name. The
 * words and the row both take a missing name as empty text, so such a bank is still listed.
 */
import { bank } from '@/foundation/texts/bank';
import { textsOf } from '@/foundation/texts/Localization';
import type { Bank } from '@/models/business/Bank';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { PickerSheet } from '@/ui/archetypes/PickerSheet';
import ChoiceRowComponent from '@/ui/lists/ChoiceRowComponent';

const texts = textsOf(bank);

/** Asks for a bank by its name. */
export default class BankPicker extends PickerSheet<Bank> {
  about() {
    return {
      name: 'SelectorBankComponent',
      title: texts.bank_select,
      empty: texts.bank_none,
      icon: 'bank',
      testID: 'bank',
    };
  }

  fetch() {
    return ApplicationManager.getInstance().getBanks();
  }

  words({ name }: Bank) {
    return name ?? '';
  }

  /**
   * The selection and the press handler come from the sheet and are handed on unchanged.
   */
  row(one: Bank, choice: { selected: boolean; onPress: () => void }) {
    return new ChoiceRowComponent({ title: one.name ?? '', ...choice, testID: `bank-${one.id}` });
  }
}
