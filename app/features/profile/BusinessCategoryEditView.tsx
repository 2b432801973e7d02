/*
 * Reuses the category choice of onboarding to change the category of either the business or the
 * signed-in user. The route parameter entityType decides which: for USER the overrides read, send
 * and keep the user's own category, and otherwise they fall through to the inherited handling of
 * the business. Both cases show the same notice and end by going back.
 */
import { BusinessApi } from '@/api/business';
import { ConnectionManager } from '@/api/ConnectionManager';
import { BusinessCategoryChoice } from '@/features/onboarding/BusinessCategoryView';
import { EventAction, EventManager, EventType } from '@/foundation/EventManager';
import { textsOf } from '@/foundation/texts/Localization';
import { settings } from '@/foundation/texts/settings';
import type { BusinessCategory } from '@/models/business/BusinessCategory';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { EntityType } from '@/shell/session/entity';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';

const texts = textsOf(settings);
const application = () => ApplicationManager.getInstance();

interface Params {
  entityType?: EntityType;
  businessCategoryId?: number | null;
}

/** Another trade, for the business or for the person herself. */
class BusinessCategoryEditView extends BusinessCategoryChoice<ScreenProps<Params>> {
  /**
   * Without parameters, or with another type, this is false and the business is meant.
   */
  private get isHers() {
    return this.props.route.params?.entityType === EntityType.USER;
  }

  /**
   * Null when the user has no category yet, or when there is no user.
   */
  protected override known() {
    return this.isHers ? (application().getUser()?.businessCategory ?? null) : super.known();
  }

  protected override send(category: BusinessCategory) {
    const userId = application().getUser()?.id ?? null;
    return this.isHers
      ? ConnectionManager.getInstance(BusinessApi).updateUserCategory(userId, category.id)
      : super.send(category);
  }

  /**
   * The session gets the new category before the event goes out, so that listeners who read the
   * user from it find the new one.
   */
  protected override keep(category: BusinessCategory) {
    this.toastComponent.current?.present(texts.settings_updated, 'positive');
    if (!this.isHers) return super.keep(category);
    application().setUserCategory(category);
    EventManager.getInstance().dispatchEvent(EventType.USER_CHANGED, { action: EventAction.UPDATE });
  }

  protected override goOn() {
    this.props.navigation.goBack();
  }
}

export default withAppearance(BusinessCategoryEditView);
