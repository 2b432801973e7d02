import React from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogTemplatesApi } from '@/api/catalogTemplates';
import type { Upload } from '@/api/core/forms';
import { itemMatcher } from '@/features/draft/caches/itemSearch';
import { describeCharge } from '@/features/taxes/describeTax';
import type { Owner } from '@/foundation/session';
import { session } from '@/foundation/session';
import { itemRecords } from '@/foundation/texts/items/itemRecords';
import { textsOf } from '@/foundation/texts/Localization';
import type { Item } from '@/models/catalog/Item';
import type { ItemCategory } from '@/models/catalog/ItemCategory';
import { CodeVerifierMode } from '@/shell/navigation/CodeVerifierMode';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import ActionSheet, { type Action } from '@/ui/archetypes/ActionSheet';
import { RecordList } from '@/ui/archetypes/RecordList';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import PickerSelectorComponent from '@/ui/sheets/PickerSelectorComponent/PickerSelectorComponent';
import { mayEditCatalog } from './catalogAccess';
import { announceCatalog } from './catalogChanges';
import GenerateFromTextSelectorComponent from './GenerateFromTextSelectorComponent';

const texts = textsOf(itemRecords);

const counted = (count: number, one: string, many: string) => (count === 1 ? one : texts.formatString(many, count));

/** "24 items in 6 categories · Meals tax 7%": nobody finds out at the till what they are taxed with. */
function describeAdded(categories: ItemCategory[]) {
  const items = categories.flatMap(category => category.items ?? []);
  const taxes = items.flatMap(({ itemTaxes }) =>
    itemTaxes?.length
      ? itemTaxes.map(({ taxSetting }) => taxSetting && `${taxSetting.name} ${describeCharge(taxSetting)}`)
      : texts.item_text_untaxed,
  );
  const added = texts.formatString(
    texts.item_text_done,
    counted(items.length, texts.item_count_one, texts.item_count),
    counted(categories.length, texts.item_categories_one, texts.item_categories_count),
  );
  return [added, ...new Set(taxes)].join(' · ');
}

/** What the lists of categories and of items have in common: who may change them, scanned codes, and adding many at once. */
export abstract class CatalogList<
  Entry extends Item | ItemCategory,
  P extends ScreenProps = ScreenProps,
> extends RecordList<Entry, P> {
  private ways = React.createRef<InstanceType<typeof ActionSheet>>();
  private textSheet = React.createRef<InstanceType<typeof GenerateFromTextSelectorComponent>>();
  private picturePicker = React.createRef<InstanceType<typeof PickerSelectorComponent>>();

  protected abstract addFromText(owner: Owner, text: string): Promise<ItemCategory[]>;
  protected abstract addFromImage(owner: Owner, file: Upload): Promise<ItemCategory[]>;
  /** Said above the field for the text. */
  protected abstract textHelp(): string;
  /** Every item that a scanned code may mean. */
  protected abstract scannable(): readonly Item[];
  protected abstract openItem(item: Item): void;

  /** Whether the server makes items of a photographed menu. */
  private readsPictures = false;

  override componentDidMount() {
    super.componentDidMount();
    ConnectionManager.getInstance(CatalogTemplatesApi)
      .readsPictures()
      .then(reads => {
        this.readsPictures = reads;
      });
    this.listenInFront('SCANNER_RECEIVE_CHANGED', ({ code }) => this.applyScannerCode(code));
    this.listenInFront('CODE_VERIFIER_CHANGED', ({ code }) => code && this.applyScannerCode(code));
  }

  protected override scan() {
    navigate(this.props.navigation, Screens.CODE_VERIFIER, { mode: CodeVerifierMode.ITEM_VERIFIER });
  }

  /** Opens the one item that carries the code; whatever else it may mean is searched. */
  applyScannerCode(code: string) {
    if (this.state.sorting) return;
    const isMeant = itemMatcher(code, null, false);
    const found = this.scannable().filter(isMeant);
    if (found.length === 1) this.openItem(found[0]);
    else this.search(code);
  }

  /** Also those who may not change the catalog see how an empty one is filled, and are told whom to ask. */
  protected override canAdd() {
    return mayEditCatalog() || this.pages.items?.length === 0;
  }

  protected allowed() {
    if (mayEditCatalog()) return true;
    this.dialogComponent.current?.present({ title: texts.item_right_missing });
    return false;
  }

  // Many at once ---------------------------------------------------------------------------------------------------------

  protected get waysToAddMany(): Action[] {
    return [
      {
        title: texts.item_template_text,
        icon: 'text-box-plus-outline',
        onPress: () =>
          this.textSheet.current?.present({ help: this.textHelp() }, text =>
            this.addMany('addFromText', owner => this.addFromText(owner, text)),
          ),
      },
      ...(this.readsPictures
        ? [
            {
              title: texts.item_template_image,
              icon: 'camera-outline',
              onPress: () => this.picturePicker.current?.present(),
            },
          ]
        : []),
    ];
  }

  protected offer(actions: Action[]) {
    this.ways.current?.present({ actions });
  }

  private addMany(way: string, add: (owner: Owner) => Promise<ItemCategory[]>) {
    const owner = session().getOwner();
    if (!owner) return;
    this.act(
      `${this.about().name}/${way}`,
      () => add(owner),
      categories => {
        if (!categories.length) {
          this.dialogComponent.current?.present({ title: texts.item_text_nothing });
          return;
        }
        this.toastComponent.current?.present(describeAdded(categories), 'positive');
        const unpriced = categories.flatMap(({ items }) => items?.filter(({ price }) => !price) ?? []);
        const names = unpriced.map(({ name }) => name).join(', ');
        if (names)
          this.dialogComponent.current?.present({ title: texts.formatString(texts.item_text_unpriced, names) });
        announceCatalog();
      },
    );
  }

  override renderBoard() {
    const { testID } = this.about();
    return (
      <>
        {super.renderBoard()}
        <ActionSheet ref={this.ways} testID={`${testID}-ways`} />
        <GenerateFromTextSelectorComponent ref={this.textSheet} testID={`${testID}-text`} />
        <PickerSelectorComponent
          ref={this.picturePicker}
          title={texts.item_template_image}
          keepOriginalMedia
          onPickerResolved={file => this.addMany('addFromImage', owner => this.addFromImage(owner, file))}
          testID={`${testID}-picture`}
        />
      </>
    );
  }
}
