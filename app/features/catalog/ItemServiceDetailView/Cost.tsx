/*
 * Lets the user choose how an item's cost is found, link cost elements to it, see the breakdown
 * and derive a price from the wanted margin. Everything is read from the draft and written back
 * with change(). The form class watches those changes and, after a short delay, puts a fresh
 * costCalculation into the draft, which the price button then works from.
 */
import { useRef } from 'react';
import { formatAmount } from '@/foundation/format/money';
import { session } from '@/foundation/session';
import { itemRecords } from '@/foundation/texts/items/itemRecords';
import { textsOf } from '@/foundation/texts/Localization';
import { CostElement } from '@/models/catalog/CostElement';
import { CostMethod } from '@/models/catalog/Item';
import AmountField from '@/ui/controls/AmountField';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import ChoiceField from '@/ui/controls/ChoiceField';
import FactRow from '@/ui/lists/FactRow';
import SwitchRowComponent from '@/ui/lists/SwitchRowComponent';
import EmptySectionComponent from '@/ui/parts/EmptySectionComponent';
import Section from '@/ui/parts/Section';
import { costFacts } from '../costFacts';
import LinkedRecords from '../LinkedRecords';
import CostElementSelectorComponent from '../pickers/CostElementSelectorComponent';
import { linkOf, priceForMargin } from './costs';
import type { ItemForm } from './ItemServiceDetailView';

const texts = textsOf(itemRecords);

/**
 * A function rather than a constant, so the titles are read at each render.
 */
const methods = () => [
  { value: CostMethod.MANUAL, title: texts.item_cost_method_manual },
  { value: CostMethod.AVERAGE, title: texts.item_cost_method_average },
  { value: CostMethod.LAST, title: texts.item_cost_method_last },
];

/**
 * The picker is handed the current links rebuilt as CostElement objects. What it returns replaces
 * the whole list, each element reduced again by linkOf. An element without an id gets its place in
 * the list as its key.
 */
const Elements = ({ form: { draft, change, navigation } }: { form: ItemForm }) => {
  const picker = useRef<InstanceType<typeof CostElementSelectorComponent>>(null);
  const elements = draft.itemCostElements ?? [];
  return (
    <>
      <LinkedRecords
        title={texts.item_cost_elements}
        records={elements.map((element, place) => ({
          key: element.id ?? `place ${place}`,
          name: element.name ?? '',
          value: formatAmount(session().getCurrency(), element.cost),
          // Removes by object identity, so of two entries with the same id just the pressed one
          // goes. It builds a new array instead of changing the old one: the form compares arrays
          // by identity to see whether the choice changed while a refresh was running.
          onRemove: () => change({ itemCostElements: elements.filter(other => other !== element) }),
        }))}
        onPress={() =>
          picker.current?.present(
            elements.map(element => new CostElement().deserialize(element)),
            chosen => change({ itemCostElements: chosen.map(linkOf) }),
          )
        }
        empty={texts.item_cost_elements_none}
        icon="cash-plus"
        testID="item-service-detail-cost-element"
      />
      <CostElementSelectorComponent ref={picker} navigation={navigation} />
    </>
  );
};

const Breakdown = ({ form: { draft } }: { form: ItemForm }) => {
  // An empty result is an expected case and shows the placeholder in place of the rows.
  const facts = costFacts(draft);
  return (
    <Section title={texts.item_cost_breakdown}>
      {facts.map(fact => (
        <FactRow key={fact.label} {...fact} />
      ))}
      {!facts.length && <EmptySectionComponent icon="cash" title={texts.item_cost_none} />}
    </Section>
  );
};

/** What an item costs, what it earns, and the price that earns enough. */
export const Cost = ({ form }: { form: ItemForm }) => {
  const { draft, change, value, flag, say, refuse } = form;
  // An unset method is shown as manual, which also opens the manual cost field. The draft itself
  // keeps its null until somebody chooses.
  const method = draft.costBaseMethod ?? CostMethod.MANUAL;
  const handleOnPressApplyProfitPrice = () => {
    const price = priceForMargin(draft.costCalculation, draft.expectedProfitRate);
    // A null price means that none could be worked out from this cost and margin; the draft then
    // stays untouched.
    if (price === null) return refuse(texts.item_cost_profit_invalid);
    // A price of 0 is stored as null, that is, as no price, while the message below still formats
    // the 0. Any other price is stored as it is.
    change({ price: price || null });
    say(texts.formatString(texts.item_cost_price_applied, formatAmount(session().getCurrency(), price)));
  };
  return (
    <>
      <Section fields>
        <ChoiceField
          value={method}
          onChange={(costBaseMethod: CostMethod) => change({ costBaseMethod })}
          options={methods()}
          placeholder={texts.item_cost_method}
          testID="item-service-detail-costBaseMethod"
        />
        {method === CostMethod.MANUAL && <AmountField {...value('costManual')} placeholder={texts.item_cost_manual} />}
      </Section>
      {draft.stockRecipe && (
        <Section>
          <SwitchRowComponent {...flag('ignoreRecipeCost')} title={texts.item_cost_ignore_recipe} />
        </Section>
      )}
      <Elements form={form} />
      <Breakdown form={form} />
      <Section title={texts.item_cost_profit} fields>
        <AmountField {...value('expectedProfitRate')} kind="rate" placeholder={texts.item_cost_margin} />
        <ButtonComponent
          title={texts.item_cost_profit_apply}
          onPress={handleOnPressApplyProfitPrice}
          inverse
          testID="item-service-detail-apply-profit"
        />
      </Section>
    </>
  );
};
