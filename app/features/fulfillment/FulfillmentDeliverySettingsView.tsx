/*
 * Describes a settings page with up to three options, for fulfillment, for asking about it on save
 * and for delivery tracking, and leaves the drawing to its base class.
 */
import { fulfillment } from '@/foundation/texts/fulfillment';
import { textsOf } from '@/foundation/texts/Localization';
import { SettingsPage } from '@/ui/archetypes/SettingsPage';
import { withAppearance } from '@/ui/base/BaseComponent';

const texts = textsOf(fulfillment);

/** Whether orders are prepared, picked up and brought with a plan. */
class FulfillmentDeliverySettingsView extends SettingsPage {
  about() {
    return {
      name: 'FulfillmentDeliverySettingsView',
      title: texts.fulfillment_settings,
      testID: 'fulfillment-settings',
    };
  }

  /**
   * The second entry depends on the first: while FULFILLMENT reads as off, the list holds that
   * falsy value in its place instead of a row. DELIVERY_TRACKING is listed either way.
   */
  sections() {
    return [
      {
        rows: [
          {
            option: 'FULFILLMENT' as const,
            title: texts.fulfillment_settings_on,
            subtitle: texts.fulfillment_settings_on_text,
          },
          this.read('FULFILLMENT') && {
            option: 'SHOW_FULFILLMENT_ON_ORDER_SAVE' as const,
            title: texts.fulfillment_settings_ask,
            subtitle: texts.fulfillment_settings_ask_text,
          },
          {
            option: 'DELIVERY_TRACKING' as const,
            title: texts.fulfillment_settings_delivery,
            subtitle: texts.fulfillment_settings_delivery_text,
          },
        ],
      },
    ];
  }
}

export default withAppearance(FulfillmentDeliverySettingsView);
