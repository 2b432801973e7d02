import { LayoutAnimation } from 'react-native';
import type { Item } from '@/models/catalog/Item';
import type { ItemCategory } from '@/models/catalog/ItemCategory';
import { askBeforeLeaving } from '@/ui/archetypes/askBeforeLeaving';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import { EditOrSaveButton } from '@/ui/controls/EditOrSaveButton';
import type { Row } from '@/ui/lists/RowComponent';
import { RowList } from '@/ui/lists/RowList';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';
import SeparatorComponent from '@/ui/parts/SeparatorComponent';
import CategoryAccordionComponent, { categorySelectionSummary } from './CategoryAccordionComponent';
import { toggled, toggledCategory } from './selection';

interface AssignationsAbout {
  /** The class, for reports. */
  name: string;
  title: string;
  /** Before the role in each test identifier. */
  testID: string;
  /** Said while there is nothing: to choose from, or chosen. */
  icon: string;
  empty: { title: string; subtitle?: string };
  /** Between a category and its items, where these are cards. */
  gap?: number;
}

interface AssignationsState {
  /** Everything there is to choose from; none before the first answer. */
  categories: ItemCategory[] | null;
  /** Ids of what is chosen, or will be once it is saved. */
  items: ReadonlySet<number>;
  isEditing: boolean;
  refreshing: boolean;
  /** Categories that somebody has opened. */
  turned: ReadonlySet<string>;
}

const keyOf = ({ id }: ItemCategory, place: number) => String(id ?? `place ${place}`);

/**
 * The items of the catalog that go with one record, category by category. While they are edited all are listed, and the
 * ticked ones are saved together.
 */
export abstract class ItemAssignations<Params, Extra extends object = object> extends ScreenComponent<
  ScreenProps<Params>,
  AssignationsState & Extra
> {
  override state = {
    categories: null,
    items: new Set(),
    isEditing: false,
    refreshing: false,
    turned: new Set(),
    ...this.extra(),
  } as AssignationsState & Extra;

  abstract about(): AssignationsAbout;
  /** All there is to choose from, with further fields of the state that come along. */
  protected abstract read(): Promise<{ categories: ItemCategory[] } & Partial<Extra>>;
  protected abstract isAssigned(item: Item): boolean;
  protected abstract save(items: number[]): Promise<unknown>;
  protected abstract announce(): void;
  /** `selected` is told only while they are edited. */
  protected abstract row(item: Item, category: ItemCategory, selected?: boolean): Row;

  /** First values of the fields that the state has besides. */
  protected extra(): Extra {
    return {} as Extra;
  }
  protected get startsEditing() {
    return false;
  }
  protected canEdit() {
    return true;
  }
  /** What can be chosen besides items. */
  protected others(): Row[] {
    return [];
  }
  /** An item was pressed that is not being edited. */
  protected open?(item: Item): void;

  private put(state: Partial<AssignationsState>, then?: () => void) {
    this.setState(state as AssignationsState & Extra, then);
  }

  override componentDidMount() {
    this.loadData(this.startsEditing);
    askBeforeLeaving(this, () => this.state.isEditing && this.ticks() !== this.saved);
  }

  /** All that is saved together, to tell whether somebody has changed it. */
  protected ticks() {
    return [...this.state.items].sort().join();
  }
  private saved = '';

  /** Whoever edits begins with what the server holds now: a list that is not whole would take the rest away. */
  async loadData(isEditing: boolean) {
    await this.load(
      `${this.about().name}/loadData`,
      () => this.read(),
      answer => {
        const all = answer.categories.flatMap(({ items }) => items ?? []);
        const items = new Set(all.filter(item => this.isAssigned(item)).map(({ id }) => id!));
        this.put({ ...answer, isEditing, items }, () => {
          this.saved = this.ticks();
        });
      },
      { quiet: this.state.refreshing },
    );
    this.put({ refreshing: false });
  }

  handleOnRefresh = () => this.put({ refreshing: true }, () => this.loadData(false));

  // What people do -------------------------------------------------------------------------------------------------------

  /** A failure keeps the ticks, to be saved again. */
  handleOnPressEdit = (isEditing: boolean) => {
    if (isEditing) return this.loadData(true);
    this.act(
      `${this.about().name}/handleOnPressEdit`,
      () => this.save([...this.state.items]),
      () => {
        this.saved = this.ticks();
        this.announce();
        this.loadData(false);
      },
    );
  };

  private turnCategory(key: string) {
    LayoutAnimation.configureNext(LayoutAnimation.Presets.easeInEaseOut);
    this.put({ turned: toggled(this.state.turned, key) });
  }

  private chooseCategory = (category: ItemCategory) => this.put({ items: toggledCategory(this.state.items, category) });

  protected press = (item: Item) => {
    const { id } = item;
    if (!this.state.isEditing) this.open?.(item);
    else if (id) this.put({ items: toggled(this.state.items, id) });
  };

  // What is seen ---------------------------------------------------------------------------------------------------------

  private rowsOf(category: ItemCategory, place: number): Row[] {
    const { isEditing, items, turned } = this.state;
    const isChosen = ({ id }: Item) => items.has(id ?? 0);
    const shown = (category.items ?? []).filter(item => isEditing || isChosen(item));
    if (!shown.length) return [];
    const key = keyOf(category, place);
    const { gap } = this.about();
    const accordionExpanded = turned.has(key);
    const head = new CategoryAccordionComponent({
      itemCategory: category.copyWith({ items: shown }),
      accordionExpanded,
      selectionSummary: categorySelectionSummary(category.items, isChosen),
      onAccordionPress: () => this.turnCategory(key),
      onCategoryPress: isEditing ? () => this.chooseCategory(category) : undefined,
    });
    if (!accordionExpanded) return [head];
    const rows = shown.map(item => this.row(item, category, isEditing ? isChosen(item) : undefined));
    return [head, ...(gap ? [new SeparatorComponent({ height: gap })] : []), ...rows];
  }

  override render() {
    const { title, testID, icon, empty } = this.about();
    const { categories, isEditing, refreshing } = this.state;
    const rows = categories && [
      ...categories.flatMap((category, place) => this.rowsOf(category, place)),
      ...this.others(),
    ];
    const renderEdit = () => (
      <EditOrSaveButton
        isEditing={isEditing}
        onPress={this.handleOnPressEdit}
        disabled={!categories}
        testID={`${testID}-edit`}
      />
    );
    return this.frame(
      { title, back: true, rightButton: this.canEdit() ? renderEdit : undefined, backTestID: `${testID}-back` },
      rows &&
        (rows.length ? (
          <RowList
            rows={rows}
            onRefresh={isEditing ? undefined : this.handleOnRefresh}
            refreshing={refreshing}
            style={this.theme.flex_1}
            bodyStyle={this.theme.tablet_center}
          />
        ) : (
          <InfoCardComponent icon={icon} {...empty} />
        )),
    );
  }
}
