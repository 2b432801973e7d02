/*
 * Shows the basic fields of an item: name, price, codes and a few switches, with extra fields that
 * depend on its type. Gift cards add an amount, services a duration and a buffer, coupons a coupon
 * to choose. Text fields go through form.code, which also remembers the focused field so that a
 * scanned code lands there; numbers go through form.value and switches through form.flag.
 */
import { useRef } from 'react';
import { getItemTypeAttributes } from '@/foundation/captions/catalogAttributes';
import { itemRecords } from '@/foundation/texts/items/itemRecords';
import { textsOf } from '@/foundation/texts/Localization';
import { ItemType } from '@/models/catalog/Item';
import AmountField from '@/ui/controls/AmountField';
import PressField from '@/ui/controls/PressField';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import SwitchRowComponent from '@/ui/lists/SwitchRowComponent';
import Pair from '@/ui/parts/Pair';
import Section from '@/ui/parts/Section';
import SearchCouponSelectorComponent from '../pickers/SearchCouponSelectorComponent';
import type { ItemForm } from './ItemServiceDetailView';

const texts = textsOf(itemRecords);

/** The coupon that the item gives; others cannot be sold as one. */
const CouponField = ({ form: { draft, change } }: { form: ItemForm }) => {
  // Choosing sets coupon and couponId together and uses the first entry of the selection. Both are
  // needed: the name shown comes from coupon, while the check before saving looks at couponId, so
  // setting coupon alone would show a choice that is still refused.
  const coupons = useRef<InstanceType<typeof SearchCouponSelectorComponent>>(null);
  return (
    <>
      <PressField
        text={draft.coupon?.name ?? ''}
        placeholder={texts.item_service_coupon}
        onPress={() => coupons.current?.present(undefined, ([coupon]) => change({ coupon, couponId: coupon.id }))}
        testID="item-service-detail-coupon"
      />
      <SearchCouponSelectorComponent ref={coupons} />
    </>
  );
};

/** What people know of an item before anything else. */
export const General = ({ form }: { form: ItemForm }) => {
  // Taken from the draft, so the fields always match the type that the check before saving goes
  // by.
  const { type } = form.draft;
  // Shared by SKU, barcode and reference. Capitals and corrections added by the keyboard would
  // change a code, so both are turned off.
  const codes = { autoCapitalize: 'none', autoCorrect: false, maxLength: 60 } as const;
  // The required marks on name, amount and duration mirror the conditions in the form's problem().
  // A change to one needs the same change in the other, or a field would be refused without being
  // marked, or marked without being refused.
  return (
    <>
      <Section fields>
        <TextInputComponent
          {...form.code('name')}
          placeholder={getItemTypeAttributes(type).nameLabel}
          required
          autoFocus={form.isNew}
          maxLength={150}
        />
        <AmountField {...form.value('price')} placeholder={texts.item_product_price} />
        {type === ItemType.GIFT_CARD && (
          <AmountField {...form.value('amount')} placeholder={texts.item_amount} required />
        )}
        {type === ItemType.SERVICE && (
          <Pair>
            <AmountField {...form.value('duration')} kind="count" placeholder={texts.item_service_duration} required />
            <AmountField
              {...form.value('lastMinuteBuffer')}
              kind="count"
              placeholder={texts.item_service_last_minute_buffer}
            />
          </Pair>
        )}
        {type === ItemType.COUPON && <CouponField form={form} />}
        <TextInputComponent
          {...form.code('description')}
          placeholder={texts.item_description}
          multiline
          numberOfLines={3}
          maxLength={1000}
        />
      </Section>
      <Section fields>
        <Pair>
          <TextInputComponent {...form.code('sku')} {...codes} placeholder={texts.item_product_sku} />
          <TextInputComponent {...form.code('barcode')} {...codes} placeholder={texts.item_product_barcode} />
        </Pair>
        <TextInputComponent {...form.code('reference')} {...codes} placeholder={texts.item_reference} />
      </Section>
      <Section>
        <SwitchRowComponent
          {...form.flag('customPricing')}
          title={texts.item_custom_pricing}
          subtitle={texts.item_custom_pricing_text}
        />
        {(type === ItemType.PRODUCT || type === ItemType.BUNDLE) && (
          <SwitchRowComponent
            {...form.flag('requiresPreparation')}
            title={texts.item_requires_preparation}
            subtitle={texts.item_requires_preparation_text}
          />
        )}
      </Section>
    </>
  );
};
