import type { Owner } from '@/foundation/session';
import { type SettingSection, SettingsPage } from '@/ui/archetypes/SettingsPage';
import { withAppearance } from '@/ui/base/BaseComponent';
import { answer } from './demoOrders';

type Setting = 'INCLUDED' | 'TIPS' | 'ROUNDED' | 'PRINTED';
const held: Record<Setting, boolean> = { INCLUDED: false, TIPS: true, ROUNDED: false, PRINTED: true };
const nothing = () => {};

class DemoSettings extends SettingsPage<Setting> {
  about() {
    return { name: 'DemoSettings', title: 'Sales', testID: 'demo-settings' };
  }
  protected override read(setting: Setting) {
    return held[setting];
  }
  /** The server refuses one of them. */
  protected override async write(_owner: Owner, setting: Setting, active: boolean) {
    await answer(null);
    if (setting === 'ROUNDED') throw new Error('Not allowed');
    held[setting] = active;
  }
  sections(): SettingSection<Setting>[] {
    return [
      {
        title: 'Prices and receipts',
        rows: [
          { icon: 'percent-outline', title: 'Taxes and fees', subtitle: 'Sales tax 5.5%, 1 fee', open: nothing },
          { icon: 'receipt-text-outline', title: 'Receipt', subtitle: 'Logo, texts, paper width', open: nothing },
        ],
      },
      {
        title: 'At the till',
        rows: [
          { option: 'INCLUDED', title: 'Prices include tax', subtitle: 'Receipts show the tax inside the total' },
          { option: 'TIPS', title: 'Ask for a tip', subtitle: 'The customer chooses it on the terminal' },
          { option: 'ROUNDED', title: 'Round cash amounts', subtitle: 'To five cents' },
          { option: 'PRINTED', title: 'Print receipts at once', subtitle: 'Without asking after each payment' },
        ],
      },
    ];
  }
}

export default withAppearance(DemoSettings);
