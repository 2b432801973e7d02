/*
 * Puts an amount field at the end of a template item's row. The price comes in from outside and is
 * not kept here: what is typed goes out through `onChange` together with the item, and is seen
 * once the owner of the list passes it back as `price`.
 */
import { textsOf } from '@/foundation/texts/Localization';
import { template } from '@/foundation/texts/template';
import type { UserLanguage } from '@/models/accounts/UserDetail';
import type { TemplateItem } from '@/models/catalog/TemplateItem';
import { withAppearance } from '@/ui/base/BaseComponent';
import AmountField from '@/ui/controls/AmountField';
import { RowComponent } from '@/ui/lists/RowComponent';
import TemplateItemComponent from './TemplateItemComponent';

const texts = textsOf(template);

interface PriceRowProps {
  item: TemplateItem;
  language: UserLanguage | null;
  color?: string;
  /**
   * Null stands for no price.
   */
  price: number | null;
  onChange: (item: TemplateItem, price: number | null) => void;
}

/** A service of the new catalog with its price, which can be typed over. */
class WizardItemPriceComponent extends RowComponent<PriceRowProps> {
  getSize() {
    // The item's row inside is 72 high, so this leaves 4 more for each row of the list.
    return 76;
  }

  override render() {
    const { item, language, color, price, onChange } = this.props;
    return (
      <TemplateItemComponent item={item} language={language} color={color} style={this.theme.tablet_center}>
        <AmountField
          value={price}
          onChange={typed => onChange(item, typed)}
          accessibilityLabel={`${texts.template_price}: ${item.getName(language)}`}
          style={{ width: 120 }}
          testID={`wizard-item-price-${item.nameEn}`}
        />
      </TemplateItemComponent>
    );
  }
}

export default withAppearance(WizardItemPriceComponent);
