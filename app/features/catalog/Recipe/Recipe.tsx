/*
 * Edits the ingredient lines of a recipe without keeping them: every change goes to `onChange` as
 * a new list, and the parent passes it back as `lines`. Adding takes two sheets in turn, one to
 * pick the item and one for its quantity and unit. Pressing an existing line opens the second
 * sheet directly.
 */
import { useRef } from 'react';
import { getPrettyUnit } from '@/foundation/captions/units';
import { formatNumber } from '@/foundation/format/money';
import { session } from '@/foundation/session';
import { itemRecords } from '@/foundation/texts/items/itemRecords';
import { textsOf } from '@/foundation/texts/Localization';
import { type Item, ItemBundle } from '@/models/catalog/Item';
import LinkedRecords from '../LinkedRecords';
import IngredientSelectorComponent from '../pickers/IngredientSelectorComponent';
import ItemBundleSelectorComponent from './ItemBundleSelectorComponent';

const texts = textsOf(itemRecords);

interface RecipeProps {
  lines: ItemBundle[];
  /** Receives a new list: none is changed in place. */
  onChange: (lines: ItemBundle[]) => void;
  /** Says why an item cannot be an ingredient, and answers whether it did. */
  refuses?: (item: Item) => boolean;
  testID: string;
}

/** What a sale takes from stock: items of the catalog, and how much of each. */
export const Recipe = ({ lines, onChange, refuses, testID }: RecipeProps) => {
  const ingredients = useRef<InstanceType<typeof IngredientSelectorComponent>>(null);
  const lineSheet = useRef<InstanceType<typeof ItemBundleSelectorComponent>>(null);
  // A refused item ends here, before the second sheet; without `refuses` every item is let
  // through. The new line joins the list only when the quantity sheet is answered, so closing that
  // sheet without an answer leaves the recipe as it was.
  const add = (referenceItem: Item) => {
    if (refuses?.(referenceItem)) return;
    const line = new ItemBundle().copyWith({ referenceItemId: referenceItem.id, referenceItem });
    lineSheet.current?.present(line, bundle => onChange([...lines, bundle]));
  };
  // A line without an id is keyed by its position, the third one as "place 2".
  return (
    <>
      <LinkedRecords
        title={texts.item_inventory_recipe_section}
        records={lines.map((line, place) => ({
          key: line.id ?? `place ${place}`,
          name: line.referenceItem?.name ?? '',
          value: `${formatNumber(String(line.quantity ?? 0), session().getCurrency())} ${getPrettyUnit(line.unit)}`,
          // The line is found by identity and not by id or item, so two lines with the same
          // ingredient, or lines without an id, are not mixed up.
          onPress: () =>
            lineSheet.current?.present(line, bundle => onChange(lines.map(other => (other === line ? bundle : other)))),
          onRemove: () => onChange(lines.filter(other => other !== line)),
        }))}
        onPress={() => ingredients.current?.present(undefined, ([item]) => add(item))}
        empty={texts.item_inventory_recipe_empty}
        icon="playlist-plus"
        testID={testID}
      />
      <IngredientSelectorComponent ref={ingredients} />
      <ItemBundleSelectorComponent ref={lineSheet} />
    </>
  );
};
