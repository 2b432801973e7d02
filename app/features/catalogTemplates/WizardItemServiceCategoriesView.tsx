/*
 * Shows what a trade usually sells, category by category, and collects what the business picks
 * from it. The categories are loaded when the screen mounts and again on a pull. While the rows
 * are built, the place where each category starts is worked out and handed to the scroll helper,
 * which ties the chips above to the list. Continuing passes the picked items, the categories and
 * the language on to the screen for prices.
 */
import { View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogTemplatesApi } from '@/api/catalogTemplates';
import { CategoryScroll, type CategoryStart } from '@/features/picker/CategoryScroll';
import ItemCategoryHorizontalComponent from '@/features/picker/cells/ItemCategoryHorizontalComponent';
import { textsOf } from '@/foundation/texts/Localization';
import { template } from '@/foundation/texts/template';
import { UserLanguage } from '@/models/accounts/UserDetail';
import { sumOf } from '@/models/amounts';
import { ItemCategory } from '@/models/catalog/ItemCategory';
import type { TemplateItem } from '@/models/catalog/TemplateItem';
import type { TemplateItemCategory } from '@/models/catalog/TemplateItemCategory';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import ActionBar from '@/ui/controls/ActionBar';
import SwitchTabComponent from '@/ui/controls/SwitchTabComponent';
import SimpleHeaderComponent from '@/ui/headers/SimpleHeaderComponent';
import { heightOfRow } from '@/ui/lists/RowComponent';
import { RowList } from '@/ui/lists/RowList';
import LabelComponent from '@/ui/parts/LabelComponent';
import TemplateItemComponent from './TemplateItemComponent';

const texts = textsOf(template);
/**
 * Asked for at each use and not held in a constant, so nothing is fetched while the module loads.
 */
const application = () => ApplicationManager.getInstance();

/** Of the question for the language, above the first category. */
const HEAD = 104;

interface State {
  templateItemCategories: TemplateItemCategory[];
  /** In the order in which they were chosen. */
  selectedItems: TemplateItem[];
  language: UserLanguage;
  refreshing: boolean;
}

/** Takes from what others of the trade sell whatever this business sells, too. */
class WizardItemServiceCategoriesView extends ScreenComponent<ScreenProps, State> {
  /**
   * The language of the app is only the first suggestion; the switch above the list changes it for
   * the new catalog and not for the app.
   */
  override state: State = {
    templateItemCategories: [],
    selectedItems: [],
    language: application().getLanguage(),
    refreshing: false,
  };

  private scroll = new CategoryScroll();

  override componentDidMount() {
    this.loadData();
  }

  loadData = async () => {
    // Read before the load starts: true after a pull, false on the first load. It makes the load a
    // quiet one when the list already shows that it is refreshing.
    const { refreshing } = this.state;
    await this.load(
      'WizardItemServiceCategoriesView/loadData',
      () =>
        ConnectionManager.getInstance(CatalogTemplatesApi).retrieveTemplateItemsCategories(
          application().getBusinessCategory()?.id ?? null,
        ),
      templateItemCategories => this.setState({ templateItemCategories }),
      { quiet: refreshing },
    );
    // Ends the sign of a pull; after the first load it changes nothing.
    this.setState({ refreshing: false });
  };

  /**
   * Loads only when the new state is in place, because loadData reads `refreshing` from it. Called
   * right after setState, it could still find false there.
   */
  handleOnRefresh = () => this.setState({ refreshing: true }, this.loadData);

  handleOnPressItem = (item: TemplateItem) =>
    this.setState(({ selectedItems }) => {
      // Compares ids and not objects, since the same item may be another object after the
      // categories were loaded again.
      const others = selectedItems.filter(({ id }) => id !== item.id);
      // A shorter list means that the item was in it and is now out. With 3 and 5 chosen, pressing
      // 5 leaves 3, while pressing 7 removes nothing, so 7 is added at the end.
      return { selectedItems: others.length < selectedItems.length ? others : [...selectedItems, item] };
    });

  /**
   * A single chosen item is enough for this to clear: with 2 of 10 chosen the first press leaves
   * none and the second takes all 10. The title of the button follows the same test, so the two
   * have to change together.
   */
  handleOnPressAll = () =>
    this.setState(({ selectedItems, templateItemCategories }) => ({
      selectedItems: selectedItems.length ? [] : templateItemCategories.flatMap(({ items }) => items ?? []),
    }));

  handleOnPressContinue = () => {
    const { selectedItems, templateItemCategories, language } = this.state;
    // The next screen asks for the price of a leading item, so it is not opened with an empty
    // choice.
    if (!selectedItems.length) return this.dialogComponent.current?.present({ title: texts.template_service_required });
    // All categories go along, even those from which nothing was chosen, but without their items:
    // the chosen ones travel in a list of their own.
    navigate(this.props.navigation, Screens.WIZARD_ITEM_PRICES, {
      language,
      itemsSerialized: selectedItems.map(item => item.getSerialized()),
      categoriesSerialized: templateItemCategories.map(one => one.copyWith({ items: null }).getSerialized()),
    });
  };

  // What is seen ---------------------------------------------------------------------------------------------------------

  private rows() {
    const { templateItemCategories, selectedItems, language } = this.state;
    // Gathered once, so that no row has to search the whole choice for itself.
    const selected = new Set(selectedItems.map(({ id }) => id));
    // Counts from the top of what scrolls, and the language question comes first there. If the
    // cells of the first category add up to 260, the first starts at 104 and the second at 364.
    let top = HEAD;
    const starts: CategoryStart[] = [];
    const rows = templateItemCategories.flatMap(category => {
      // Noted before the heights of this category are added, as it has to be its beginning and not
      // its end.
      starts.push({ id: category.id, top });
      const cells = [
        new SimpleHeaderComponent({ title: category.getName(language), style: { marginHorizontal: 24 } }),
        ...(category.items ?? []).map(
          item =>
            new TemplateItemComponent({
              item,
              language,
              color: category.getColor(),
              selected: selected.has(item.id),
              onPress: this.handleOnPressItem,
              testID: `wizard-item-${item.nameEn}`,
            }),
        ),
      ];
      // The header cell counts too. A cell that is drawn taller than the height it reports would
      // shift all categories after it.
      top += sumOf(cells, heightOfRow);
      return cells;
    });
    // Set in the same pass that builds the rows, so the positions belong to the list that is about
    // to be seen.
    this.scroll.starts = starts;
    return rows;
  }

  /** What is chosen here is what customers will read. */
  private renderLanguage() {
    // The box gets the fixed height HEAD because rows() counts on it; more content here needs a
    // larger HEAD. Whatever is not ENGLISH stands on the Spanish side of the switch.
    const { language } = this.state;
    const option = (label: string, value: UserLanguage) => ({ label, icon: 'translate', value });
    return (
      <View style={[this.theme.tablet_center, this.theme.ph24, this.theme.pt16, { gap: 8, height: HEAD }]}>
        <LabelComponent label={texts.template_language} />
        <SwitchTabComponent
          leftOption={option(texts.template_spanish, UserLanguage.SPANISH)}
          rightOption={option(texts.template_english, UserLanguage.ENGLISH)}
          value={language === UserLanguage.ENGLISH ? language : UserLanguage.SPANISH}
          onChange={chosen => this.setState({ language: chosen })}
          flush
          testID="wizard-item-categories-change-language"
        />
      </View>
    );
  }

  override render() {
    const { templateItemCategories, selectedItems, language, refreshing } = this.state;
    // Three chosen items add ' (3)' to the button, none adds nothing.
    const count = selectedItems.length ? ` (${selectedItems.length})` : '';
    // The chips appear from two categories on, since with one there is nowhere to jump to. The
    // language question waits until there are categories.
    return this.frame(
      {
        title: texts.template_title,
        back: true,
        testIDPrefix: 'wizard-item-categories-control-2',
        backTestID: 'wizard-item-categories-back',
      },
      <>
        {templateItemCategories.length > 1 && (
          <ItemCategoryHorizontalComponent
            ref={this.scroll.chips}
            itemCategories={templateItemCategories.map(one =>
              new ItemCategory().copyWith({ id: one.id, name: one.getName(language), color: one.getColor() }),
            )}
            onPressItemCategory={this.scroll.goTo}
            testID="wizard-item-categories-category"
          />
        )}
        <RowList
          ref={this.scroll.list}
          rows={this.rows()}
          onScroll={this.scroll.follow}
          header={templateItemCategories.length > 0 && this.renderLanguage()}
          bodyStyle={this.theme.tablet_center}
          onRefresh={this.handleOnRefresh}
          refreshing={refreshing}
          testID="wizard-item-categories-list"
        />
        <ActionBar
          main={{
            title: `${texts.word_continue}${count}`,
            onPress: this.handleOnPressContinue,
            testID: 'wizard-item-categories-continue',
          }}
          other={{
            title: selectedItems.length ? texts.template_none : texts.template_all,
            onPress: this.handleOnPressAll,
            testID: 'wizard-item-categories-all',
          }}
        />
      </>,
    );
  }
}

export default withAppearance(WizardItemServiceCategoriesView);
