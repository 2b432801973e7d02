/*
 * Builds the row for one choice, shared by the list of groups and the list of choices, whose
 * testID prefix keeps their rows apart. A price of 0 or null shows the "free" text instead of an
 * amount.
 */
import { formatAmount } from '@/foundation/format/money';
import { session } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { modifier as modifierTexts } from '@/foundation/texts/modifier';
import type { ItemModifier } from '@/models/catalog/ItemModifier';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';

const texts = textsOf(modifierTexts);

/** A choice and what it adds to the price. */
export const modifierRow = ({ name, price }: ItemModifier, onPress: () => void, testID: string) =>
  new OptionRowComponent({
    title: name ?? '',
    subtitle: price ? `+${formatAmount(session().getCurrency(), price)}` : texts.modifier_free,
    fixedHeight: true,
    onPress,
    testID: `${testID}-${name}`,
  });
