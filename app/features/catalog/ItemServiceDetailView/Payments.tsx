/*
 * Draws switches that are bound to the item draft through form.flag, which supplies the props each
 * one needs for its field. The refund switch shows for every type, while the one for snapEligible
 * follows the type that the draft holds now and appears for products and bundles.
 */
import { itemRecords } from '@/foundation/texts/items/itemRecords';
import { textsOf } from '@/foundation/texts/Localization';
import { ItemType } from '@/models/catalog/Item';
import SwitchRowComponent from '@/ui/lists/SwitchRowComponent';
import Section from '@/ui/parts/Section';
import type { ItemForm } from './ItemServiceDetailView';

const texts = textsOf(itemRecords);

/** How an item may be paid and refunded besides the usual ways. */
export const Payments = ({ form }: { form: ItemForm }) => (
  <Section>
    <SwitchRowComponent
      {...form.flag('supportUnreferencedRefund')}
      title={texts.item_support_unreferenced_refund}
      subtitle={texts.item_support_unreferenced_refund_text}
    />
    {(form.draft.type === ItemType.PRODUCT || form.draft.type === ItemType.BUNDLE) && (
      <SwitchRowComponent
        {...form.flag('snapEligible')}
        title={texts.item_snap_eligible}
        subtitle={texts.item_snap_eligible_text}
      />
    )}
  </Section>
);
