/*
 * Asks the last questions of the wizard and then has the catalog generated. The items and
 * categories arrive serialized in the route; together with the switches they become a draft, which
 * is sent to the server. Once that is done the catalog is announced as changed and a result is
 * shown, and when its time is up the wizard is left.
 */
import React from 'react';
import { ScrollView } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogTemplatesApi } from '@/api/catalogTemplates';
import { once } from '@/api/core/once';
import { announceCatalog } from '@/features/catalog/catalogChanges';
import { session } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { template } from '@/foundation/texts/template';
import { leaveFor } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import ActionBar from '@/ui/controls/ActionBar';
import ActionResultComponent from '@/ui/dialogs/ActionResultComponent';
import SwitchRowComponent from '@/ui/lists/SwitchRowComponent';
import Section from '@/ui/parts/Section';
import { draftCatalog, type WizardParams } from './priceList';

const texts = textsOf(template);

interface State {
  allowedServiceTypeLocal: boolean;
  allowedServiceTypeOnSite: boolean;
  allowedTaxes: boolean;
  allowedCustomization: boolean;
  generating: boolean;
}
/**
 * Leaves out `generating`, so that renderFlag can be given nothing but one of the switches.
 */
type Flag = Exclude<keyof State, 'generating'>;

/** What holds for all that is new, and then the catalog is made. */
class WizardItemConfigurationView extends ScreenComponent<ScreenProps<WizardParams>, State> {
  /**
   * These values count even for a switch that is not shown: without services the two about the
   * place stay true and false and go into the draft like that.
   */
  override state: State = {
    allowedServiceTypeLocal: true,
    allowedServiceTypeOnSite: false,
    allowedTaxes: true,
    allowedCustomization: false,
    generating: false,
  };
  private result = React.createRef<InstanceType<typeof ActionResultComponent>>();
  /**
   * Has to stand before `hasServices`, which reads it, since fields are set in the order in which
   * they are written.
   */
  private items = this.props.route.params!.itemsSerialized.map(one => one.deserialize());
  /**
   * A duration is what makes an item a service here; null and 0 do not count. One such item is
   * enough to bring up the switches for services.
   */
  private hasServices = this.items.some(({ duration }) => duration);

  /** A second press, or an answer that was lost, makes no second catalog. */
  handleOnPressContinue = async () => {
    const owner = session().getOwner();
    // Without an owner there is nobody to make the catalog for, and while one is being made a
    // further press is dropped.
    if (!owner || this.state.generating) return;
    // Takes `generating` out, so that `terms` holds the four switches and nothing about the state
    // of the screen.
    const { generating, ...terms } = this.state;
    const { language, categoriesSerialized } = this.props.route.params!;
    const categories = categoriesSerialized.map(one => one.deserialize());
    const catalog = draftCatalog(categories, this.items, language, terms);
    this.setState({ generating: true });
    await this.act(
      'WizardItemConfigurationView/handleOnPressContinue',
      () =>
        once(ConnectionManager.getInstance(CatalogTemplatesApi), 'catalog from templates', {}, client =>
          client.generateCatalog(owner.userId, owner.businessId, catalog, language),
        ),
      () => {
        // Announced before the result is shown, so those who listen hear of the new catalog while
        // this screen is still open.
        announceCatalog();
        this.result.current?.present(texts.template_done);
      },
    );
    // Waits for `act` to finish, and then the button can be pressed again.
    this.setState({ generating: false });
  };

  /** A business that is still being set up goes on with that. */
  handleOnCompletion = () => {
    // The number serves as yes or no: with 2 pending onboardings the way leads back to them, with
    // 0, or without a business, to the categories. It is called when the result has been shown for
    // its 2000 milliseconds.
    const isOpening = ApplicationManager.getInstance().getBusiness()?.getPendingOnboardings().length;
    leaveFor(this.props.navigation, isOpening ? Screens.ONBOARDING_RESOLUTION : Screens.ITEM_SERVICE_CATEGORIES);
  };

  /**
   * The name of the flag is both the key that is read and the one that is written, and setState
   * leaves the other switches as they are. The cast is there because TypeScript does not keep the
   * exact key when it is computed.
   */
  private renderFlag(flag: Flag, title: string, subtitle: string) {
    return (
      <SwitchRowComponent
        title={title}
        subtitle={subtitle}
        active={this.state[flag]}
        onChange={active => this.setState({ [flag]: active } as Pick<State, Flag>)}
        testID={`wizard-item-configurations-${flag}`}
      />
    );
  }

  override render() {
    // The switch for taxes is there for everybody. Those about the place need a service among the
    // items, and the one for customization needs a business id besides.
    return this.frame(
      {
        title: texts.template_configurations,
        back: true,
        testIDPrefix: 'wizard-item-configurations-control-1',
        backTestID: 'wizard-item-configurations-back',
      },
      <>
        <ScrollView style={this.theme.flex_1} contentContainerStyle={[this.theme.tablet_center, this.theme.pb24]}>
          {this.hasServices && (
            <Section>
              {this.renderFlag(
                'allowedServiceTypeLocal',
                texts.template_item_service_allowed_local,
                texts.template_item_service_allowed_local_text,
              )}
              {this.renderFlag(
                'allowedServiceTypeOnSite',
                texts.template_item_service_allowed_onsite,
                texts.template_item_service_allowed_onsite_text,
              )}
            </Section>
          )}
          <Section>
            {this.renderFlag(
              'allowedTaxes',
              texts.template_item_service_allowed_taxes,
              texts.template_item_service_allowed_taxes_text,
            )}
            {this.hasServices &&
              !!session().getOwner()?.businessId &&
              this.renderFlag(
                'allowedCustomization',
                texts.template_item_service_allowed_update,
                texts.template_item_service_allowed_update_text,
              )}
          </Section>
        </ScrollView>
        <ActionBar
          main={{
            title: texts.template_generate,
            onPress: this.handleOnPressContinue,
            disabled: this.state.generating,
            testID: 'wizard-item-configurations-continue',
          }}
        />
        <ActionResultComponent ref={this.result} timeout={2000} onTimeout={this.handleOnCompletion} />
      </>,
    );
  }
}

export default withAppearance(WizardItemConfigurationView);
