/*
 * Shows the categories as a wall and saves the one pressed at once, with no further button. A
 * press marks the category, sends it, keeps it in the session and goes on; if sending fails, the
 * former mark comes back. What is known already, where an answer is sent, how it is kept and where
 * the way leads are four small methods, so a subclass can ask the same question about something
 * else.
 */
import { ScrollView } from 'react-native';
import { BusinessApi } from '@/api/business';
import { ConnectionManager } from '@/api/ConnectionManager';
import CategoryWallComponent from '@/features/business/CategoryWallComponent';
import { EventAction, EventManager, EventType } from '@/foundation/EventManager';
import { businessOpening } from '@/foundation/texts/businesses/businessOpening';
import { textsOf } from '@/foundation/texts/Localization';
import type { BusinessCategory } from '@/models/business/BusinessCategory';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import { openNextStep } from './openingSteps';

const texts = textsOf(businessOpening);

interface State {
  categories: BusinessCategory[];
  selected: BusinessCategory | null;
}

/** What the business does. One press answers. */
export class BusinessCategoryChoice<P extends ScreenProps = ScreenProps> extends ScreenComponent<P, State> {
  /**
   * Must stand before state, whose first value calls known(), which reads it. A subclass that
   * overrides known() has to manage without its own fields, as they are not set yet at that
   * moment.
   */
  protected business = ApplicationManager.getInstance().getBusiness();
  override state: State = { categories: [], selected: this.known() };

  /**
   * The category marked when the screen opens, or null when none was chosen.
   */
  protected known(): BusinessCategory | null {
    return this.business?.businessCategory ?? null;
  }
  /**
   * Needs a business to be there, as the exclamation mark asserts. The result is not used; only
   * success or failure counts.
   */
  protected send({ id }: BusinessCategory): Promise<unknown> {
    return ConnectionManager.getInstance(BusinessApi).updateBusinessCategory(this.business!.id, id);
  }
  /**
   * Changes the session first and then tells the listeners, who would otherwise read the old
   * category.
   */
  protected keep(category: BusinessCategory) {
    ApplicationManager.getInstance().setBusinessCategory(this.business!.id!, category);
    EventManager.getInstance().dispatchEvent(EventType.BUSINESS_CHANGED, { action: EventAction.UPDATE });
  }
  /** Her own work depends on it: another answer here asks for that anew. */
  protected goOn() {
    openNextStep(this.props.navigation, Screens.USER_CATEGORY);
  }

  override componentDidMount() {
    // The list is sorted by id before it reaches the state. A missing id counts as 0: the ids 3,
    // none, 1 end up as none, 1, 3.
    this.load(
      'BusinessCategoryView/loadData',
      () => ConnectionManager.getInstance(BusinessApi).retrieveCategories(),
      // In the order of the wall: those that most come for first, no two neighbours alike.
      categories => this.setState({ categories: categories.sort((one, other) => (one.id ?? 0) - (other.id ?? 0)) }),
    );
  }

  handleOnPressCategory = (category: BusinessCategory) => {
    // Remembered before the mark moves, for the way back after a failure.
    const { selected: before } = this.state;
    // Marks the press at once, without waiting for the server.
    this.setState({ selected: category });
    this.act(
      'BusinessCategoryView/handleOnPressCategory',
      async () => {
        try {
          await this.send(category);
        } catch (failure) {
          // With A marked and B pressed, a failure puts the mark back on A. The error is then
          // thrown on, so that act learns of it and the answer is not taken for saved.
          this.setState({ selected: before });
          throw failure;
        }
      },
      () => {
        // The session must hold the new category before goOn looks for the next step.
        this.keep(category);
        this.goOn();
      },
    );
  };

  override render() {
    const { categories, selected } = this.state;
    return this.frame(
      {
        title: texts.business_category,
        back: true,
        testIDPrefix: 'business-category',
        backTestID: 'business-category-back',
      },
      <ScrollView style={this.theme.flex_1}>
        <CategoryWallComponent
          categories={categories}
          selectedCategory={selected}
          onPressCategory={this.handleOnPressCategory}
        />
      </ScrollView>,
    );
  }
}

export default withAppearance(BusinessCategoryChoice);
