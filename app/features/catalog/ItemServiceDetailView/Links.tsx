/*
 * Draws the parts of the item form that tie an item to other records: taxes, modifier groups, tags
 * and the people who perform it, plus a switch for each allergen. The generic Links does the
 * shared work: it lists the linked records, hands them to a picker and turns the records that come
 * back into links. The four wrappers around it supply how to read, make and describe a link.
 * Nothing is stored here: what is drawn comes from form.draft, and each edit leaves as a new list
 * through form.change.
 */
import { useRef } from 'react';
import { describeCharge } from '@/features/taxes/describeTax';
import { getPrettyAllergenesAttributes } from '@/foundation/captions/catalogAttributes';
import { itemRecords } from '@/foundation/texts/items/itemRecords';
import { textsOf } from '@/foundation/texts/Localization';
import type { User } from '@/models/accounts/User';
import { ALL_ALLERGENS } from '@/models/catalog/Allergen';
import { ItemTagAssignation, ItemTax, ItemType } from '@/models/catalog/Item';
import { ItemAssignation } from '@/models/catalog/ItemAssignation';
import { ItemModifierAssignation, type ItemModifierGroup } from '@/models/catalog/ItemModifierGroup';
import type { Tag } from '@/models/catalog/Tag';
import type { TaxSetting } from '@/models/prices/TaxSetting';
import type { PickerSheet } from '@/ui/archetypes/PickerSheet';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import SwitchRowComponent from '@/ui/lists/SwitchRowComponent';
import Section from '@/ui/parts/Section';
import AllergenChipComponent from '../AllergenChipComponent';
import LinkedRecords from '../LinkedRecords';
import ItemModifierGroupSelectorComponent from '../pickers/ItemModifierGroupSelectorComponent';
import ItemTagSelectorComponent from '../pickers/ItemTagSelectorComponent';
import ItemTaxSelectorComponent from '../pickers/ItemTaxSelectorComponent';
import UserAssignationSelectorComponent from '../pickers/UserAssignationSelectorComponent';
import type { ItemForm } from './ItemServiceDetailView';

const texts = textsOf(itemRecords);

interface FormProps {
  form: ItemForm;
}

/**
 * Link is the joining record that the item holds, Linked the record at its far end. Linked needs
 * an id because picked records are matched to existing links by it.
 */
interface LinksProps<Link, Linked extends { id: unknown }> {
  links: Link[] | null;
  /** Receives a new list: none is changed in place. */
  onChange: (links: Link[]) => void;
  /** What a link leads to; the server may have left it out. */
  read: (link: Link) => Linked | null;
  /** Links a record that was not linked before. */
  link: (record: Linked) => Link;
  describe: (record: Linked) => { name: string; value?: string };
  /**
   * A class and not an element, because Links creates the sheet itself and attaches the ref
   * through which it is opened.
   */
  Picker: new (props: Partial<Pick<ScreenProps, 'navigation'>>) => PickerSheet<Linked>;
  navigation: ScreenProps['navigation'];
  title: string;
  empty: string;
  icon: string;
  testID: string;
}

/** Records that an item is linked to, chosen from a sheet. Those that stay chosen keep their link. */
function Links<Link, Linked extends { id: unknown }>({ Picker, ...props }: LinksProps<Link, Linked>) {
  const { onChange, read, link, describe, title, empty, icon, testID } = props;
  // A null list counts as empty, so an item without links can be drawn and added to like any
  // other.
  const links = props.links ?? [];
  const picker = useRef<PickerSheet<Linked>>(null);
  // Keeps each link beside its record, since the rows and the picker need the record while the
  // handlers need the link object itself. A link that came without its record gets no row.
  const known = links.flatMap(one => {
    const record = read(one);
    return record ? [{ one, record }] : [];
  });
  // Matches the picked records to the old links by id, as the picker may return other objects for
  // the same records. With links to 1 and 2, picking 2 and 3 gives the existing link of 2, with
  // all that it holds, and a fresh link for 3. The link of 1 is dropped.
  const choose = () =>
    picker.current?.present(
      known.map(({ record }) => record),
      records =>
        onChange(records.map(record => known.find(({ record: old }) => old.id === record.id)?.one ?? link(record))),
    );
  return (
    <>
      <LinkedRecords
        title={title}
        records={known.map(({ one, record }) => ({
          ...describe(record),
          key: String(record.id),
          // Compares link objects and not ids, so the link of this very row goes. It filters the
          // full list, which keeps the links that have no row because their record is absent.
          onRemove: () => onChange(links.filter(other => other !== one)),
        }))}
        onPress={choose}
        empty={empty}
        icon={icon}
        testID={testID}
      />
      <Picker ref={picker} navigation={props.navigation} />
    </>
  );
}

/**
 * The list shows while allowedTaxes is on in the draft. A new link carries the id of the tax and
 * also the tax itself: read looks at the record, so with the id alone a tax that was just picked
 * would get no row.
 */
export const Taxes = ({ form }: FormProps) => (
  <>
    <Section>
      <SwitchRowComponent {...form.flag('allowedTaxes')} title={texts.item_service_allowed_tax} />
    </Section>
    {form.draft.allowedTaxes && (
      <Links
        links={form.draft.itemTaxes}
        onChange={itemTaxes => form.change({ itemTaxes })}
        read={({ taxSetting }) => taxSetting}
        link={(taxSetting: TaxSetting) => new ItemTax().copyWith({ taxId: taxSetting.id, taxSetting })}
        describe={taxSetting => ({ name: taxSetting.name ?? '', value: describeCharge(taxSetting) })}
        navigation={form.navigation}
        Picker={ItemTaxSelectorComponent}
        title={texts.item_editor_section_taxes}
        empty={texts.item_taxes_none}
        icon="sale"
        testID="item-service-detail-tax"
      />
    )}
  </>
);

/**
 * As with taxes, a new link takes both the id and the group. A group without a name is listed with
 * an empty one.
 */
export const Groups = ({ form }: FormProps) => (
  <Links
    links={form.draft.itemModifierAssignations}
    onChange={itemModifierAssignations => form.change({ itemModifierAssignations })}
    read={({ itemModifierGroup }) => itemModifierGroup}
    link={(itemModifierGroup: ItemModifierGroup) =>
      new ItemModifierAssignation().copyWith({ itemModifierGroupId: itemModifierGroup.id, itemModifierGroup })
    }
    describe={({ name }) => ({ name: name ?? '' })}
    navigation={form.navigation}
    Picker={ItemModifierGroupSelectorComponent}
    title={texts.item_modifiers}
    empty={texts.item_modifiers_none}
    icon="playlist-plus"
    testID="item-service-detail-group"
  />
);

export const Stations = ({ form }: FormProps) => (
  <Links
    links={form.draft.itemTagAssignations}
    onChange={itemTagAssignations => form.change({ itemTagAssignations })}
    read={({ tag }) => tag}
    link={(tag: Tag) => new ItemTagAssignation().copyWith({ tagId: tag.id, tag })}
    describe={({ name }) => ({ name: name ?? '' })}
    navigation={form.navigation}
    Picker={ItemTagSelectorComponent}
    title={texts.item_tag_title}
    empty={texts.item_tag_none}
    icon="tag-outline"
    testID="item-service-detail-tag"
  />
);

/** Who performs a service. Those who did before keep their own terms. */
export const Professionals = ({ form }: FormProps) => (
  <Links
    links={form.draft.itemAssignations}
    onChange={itemAssignations => form.change({ itemAssignations })}
    read={({ user }) => user}
    link={(user: User) => new ItemAssignation().copyWith({ userId: user.id, user })}
    describe={user => ({ name: user.getFullName() })}
    navigation={form.navigation}
    Picker={UserAssignationSelectorComponent}
    title={texts.item_service_assigned}
    empty={texts.item_service_assigned_empty}
    icon="account-outline"
    testID="item-service-detail-professional"
  />
);

/** All of them at once: whoever goes through a recipe ticks what applies. */
export const Allergens = ({ form: { draft, change } }: FormProps) => {
  // Products and bundles are the types with allergens; any other type, or a draft without one,
  // draws nothing.
  if (draft.type !== ItemType.PRODUCT && draft.type !== ItemType.BUNDLE) return null;
  // Rebuilds the list from ALL_ALLERGENS instead of adding or removing an entry, so the result
  // follows that order whatever the order of the taps. The tapped one takes the new value and the
  // others keep theirs: with the first and third marked, switching on the second gives first,
  // second, third.
  const mark = (allergen: string, contains: boolean) =>
    change({ allergens: ALL_ALLERGENS.filter(one => (one === allergen ? contains : draft.allergens.includes(one))) });
  return (
    <Section title={texts.item_allergen_title}>
      {ALL_ALLERGENS.map(allergen => (
        <SwitchRowComponent
          key={allergen}
          title={getPrettyAllergenesAttributes(allergen).text}
          mark={<AllergenChipComponent allergen={allergen} />}
          active={draft.allergens.includes(allergen)}
          onChange={contains => mark(allergen, contains)}
          useChecks
          testID={`item-service-detail-allergen-${allergen}`}
        />
      ))}
    </Section>
  );
};
