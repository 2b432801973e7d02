/*
 * Reuses the onboarding form for personal information, under its own title and with no header
 * options, and goes back when it is left. The birth date is optional here.
 */
import { PersonalInformation } from '@/features/onboarding/PersonalInformationView';
import { EventAction, EventManager, EventType } from '@/foundation/EventManager';
import { textsOf } from '@/foundation/texts/Localization';
import { personal } from '@/foundation/texts/personal';
import { settings } from '@/foundation/texts/settings';
import { withAppearance } from '@/ui/base/BaseComponent';

const texts = textsOf(personal, settings);

/** What somebody has said of herself, at any time after. */
class PersonalInformationEditView extends PersonalInformation {
  override about() {
    return { name: 'PersonalInformationEditView', title: texts.personal_information, testID: 'personal-edit' };
  }

  /**
   * Empty, so nothing of the inherited header options is carried over.
   */
  protected override header() {
    return {};
  }
  protected override asksForBirth() {
    // The const keeps the literal type; as a plain string it might not fit what the base class
    // accepts.
    return 'optional' as const;
  }

  /**
   * The event tells other screens that the user has changed, so that they do not go on showing the
   * old facts.
   */
  protected override announce() {
    this.toastComponent.current?.present(texts.settings_updated, 'positive');
    EventManager.getInstance().dispatchEvent(EventType.USER_CHANGED, { action: EventAction.UPDATE });
  }

  protected override leave() {
    this.props.navigation.goBack();
  }
}

export default withAppearance(PersonalInformationEditView);
