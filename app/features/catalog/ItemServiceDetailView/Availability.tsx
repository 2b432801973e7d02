/*
 * Shows the switches for where an item is offered and, for services, where they take place. Each
 * switch writes straight into the draft through the helpers of the form it is given. Switching one
 * place off switches the other on in the same change: closing local sets allowedServiceTypeOnSite
 * to true, so these two switches cannot close both. The place switches treat an unset value as
 * off, whereas the channel switches treat it as open.
 */
import { itemRecords } from '@/foundation/texts/items/itemRecords';
import { textsOf } from '@/foundation/texts/Localization';
import { ItemType } from '@/models/catalog/Item';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import SwitchRowComponent from '@/ui/lists/SwitchRowComponent';
import Section from '@/ui/parts/Section';
import type { ItemForm } from './ItemServiceDetailView';

const texts = textsOf(itemRecords);

/** A service takes place somewhere: who closes one place opens the other. */
const Places = ({ form: { draft, change } }: { form: ItemForm }) => (
  <Section title={texts.item_service_places}>
    <SwitchRowComponent
      title={texts.item_service_allowed_local}
      active={draft.allowedServiceTypeLocal === true}
      onChange={allowedServiceTypeLocal =>
        change({ allowedServiceTypeLocal, ...(!allowedServiceTypeLocal && { allowedServiceTypeOnSite: true }) })
      }
      testID="item-service-detail-local"
    />
    <SwitchRowComponent
      title={texts.item_service_allowed_onsite}
      active={draft.allowedServiceTypeOnSite === true}
      onChange={allowedServiceTypeOnSite =>
        change({ allowedServiceTypeOnSite, ...(!allowedServiceTypeOnSite && { allowedServiceTypeLocal: true }) })
      }
      testID="item-service-detail-onsite"
    />
  </Section>
);

/** Where an item is offered, and where a service takes place. */
export const Availability = ({ form }: { form: ItemForm }) => {
  const { type } = form.draft;
  const isService = type === ItemType.SERVICE;
  const application = ApplicationManager.getInstance();
  // Raffles are left out, and a business without a category counts as one that needs no vehicle.
  const canBeWash = type !== ItemType.RAFFLE && application.getBusinessCategory()?.vehicleRequired === true;
  // The customization switch needs both a service and an owner with a businessId; without either
  // it is not shown.
  const hasTeam = isService && !!application.getOwner()?.businessId;
  // The middle section is drawn only if at least one of its two switches applies, which avoids an
  // empty frame. The three channels are shown for items of every type.
  return (
    <>
      {isService && <Places form={form} />}
      {(canBeWash || hasTeam) && (
        <Section>
          {canBeWash && (
            <SwitchRowComponent
              {...form.flag('isWash')}
              title={texts.item_product_is_wash}
              subtitle={texts.item_product_is_wash_text}
            />
          )}
          {hasTeam && (
            <SwitchRowComponent
              {...form.flag('allowedCustomization')}
              title={texts.item_service_allowed_update}
              subtitle={texts.item_service_allowed_update_text}
            />
          )}
        </Section>
      )}
      <Section title={texts.item_visibility_options}>
        <SwitchRowComponent {...form.channel('allowedPos')} title={texts.item_allowed_pos} />
        <SwitchRowComponent {...form.channel('allowedOnline')} title={texts.item_allowed_online} />
        <SwitchRowComponent {...form.channel('allowedKiosk')} title={texts.item_allowed_kiosk} />
      </Section>
    </>
  );
};
