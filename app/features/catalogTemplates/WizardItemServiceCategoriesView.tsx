import { View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogTemplatesApi } from '@/api/catalogTemplates';
import { textsOf } from '@/foundation/texts/Localization';
import { template } from '@/foundation/texts/template';
import { UserLanguage } from '@/models/accounts/UserDetail';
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
import { ChoiceChips } from '@/ui/lists/ChoiceChips';
import { RowList } from '@/ui/lists/RowList';
import LabelComponent from '@/ui/parts/LabelComponent';
import TemplateItemComponent from './TemplateItemComponent';

const texts = textsOf(template);
const application = () => ApplicationManager.getInstance();

interface State {
  templateItemCategories: TemplateItemCategory[];
  /** In the order in which they were chosen. */
  selectedItems: TemplateItem[];
  language: UserLanguage;
  /** Only this category is shown; null for all. */
  shown: number | null;
  refreshing: boolean;
}

/** Takes from what others of the trade sell whatever this business sells, too. */
class WizardItemServiceCategoriesView extends ScreenComponent<ScreenProps, State> {
  override state: State = {
    templateItemCategories: [],
    selectedItems: [],
    language: application().getLanguage(),
    shown: null,
    refreshing: false,
  };

  override componentDidMount() {
    this.loadData();
  }

  loadData = async () => {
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
    this.setState({ refreshing: false });
  };

  handleOnRefresh = () => this.setState({ refreshing: true }, this.loadData);

  handleOnPressItem = (item: TemplateItem) =>
    this.setState(({ selectedItems }) => {
      const others = selectedItems.filter(({ id }) => id !== item.id);
      return { selectedItems: others.length < selectedItems.length ? others : [...selectedItems, item] };
    });

  handleOnPressAll = () =>
    this.setState(({ selectedItems, templateItemCategories }) => ({
      selectedItems: selectedItems.length ? [] : templateItemCategories.flatMap(({ items }) => items ?? []),
    }));

  handleOnPressContinue = () => {
    const { selectedItems, templateItemCategories, language } = this.state;
    if (!selectedItems.length) return this.dialogComponent.current?.present({ title: texts.template_service_required });
    navigate(this.props.navigation, Screens.WIZARD_ITEM_PRICES, {
      language,
      itemsSerialized: selectedItems.map(item => item.getSerialized()),
      categoriesSerialized: templateItemCategories.map(one => one.copyWith({ items: null }).getSerialized()),
    });
  };

  // What is seen ---------------------------------------------------------------------------------------------------------

  private rows() {
    const { templateItemCategories, selectedItems, language, shown } = this.state;
    const selected = new Set(selectedItems.map(({ id }) => id));
    return templateItemCategories
      .filter(({ id }) => shown === null || id === shown)
      .flatMap(category => [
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
      ]);
  }

  /** What is chosen here is what customers will read. */
  private renderLanguage() {
    const { language } = this.state;
    const option = (label: string, value: UserLanguage) => ({ label, icon: 'translate', value });
    return (
      <View style={[this.theme.tablet_center, this.theme.ph24, this.theme.pt16, { gap: 8 }]}>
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
    const { templateItemCategories, selectedItems, language, shown, refreshing } = this.state;
    const count = selectedItems.length ? ` (${selectedItems.length})` : '';
    return this.frame(
      {
        title: texts.template_title,
        back: true,
        testIDPrefix: 'wizard-item-categories-control-2',
        backTestID: 'wizard-item-categories-back',
      },
      <>
        {templateItemCategories.length > 1 && (
          <ChoiceChips
            choices={[
              { value: null, text: texts.word_all },
              ...templateItemCategories.map(one => ({ value: one.id, text: one.getName(language) })),
            ]}
            value={shown}
            onChange={category => this.setState({ shown: category })}
            style={{ backgroundColor: this.colors.secondaryContent }}
            testID="wizard-item-categories-chip"
          />
        )}
        <RowList
          rows={this.rows()}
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
