import React from 'react';
import { ActivityIndicator, ScrollView, Text } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { businessWhere } from '@/foundation/texts/businesses/businessWhere';
import { textsOf } from '@/foundation/texts/Localization';
import type { User } from '@/models/accounts/User';
import { ServiceType } from '@/models/orders/Service';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { AnswerSheet } from '@/ui/archetypes/AnswerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import LinkButtonComponent from '@/ui/controls/LinkButtonComponent';
import OptionCardComponent from '@/ui/controls/OptionCardComponent';
import DialogComponent from '@/ui/dialogs/DialogComponent';
import SimpleHeaderComponent from '@/ui/headers/SimpleHeaderComponent';
import PersonRow from '@/ui/lists/PersonRow';

const texts = textsOf(businessWhere);
const application = () => ApplicationManager.getInstance();

export interface ServiceChoice {
  professional: User;
  type: ServiceType;
}

interface State {
  /** Who performs the service. */
  object: User | null;
  professionalUsers: User[];
  loading: boolean;
}

const places = [
  { type: ServiceType.LOCAL, key: 'local', icon: 'storefront-outline', allowed: 'allowedServiceTypeLocal' },
  { type: ServiceType.ON_SITE, key: 'onsite', icon: 'car-outline', allowed: 'allowedServiceTypeOnsite' },
] as const;

/** Where somebody performs what she offers. */
export const placesOf = ({ entityMeta }: User) => places.filter(({ allowed }) => entityMeta?.[allowed] === true);

const styles = (colors: Palette) => ({
  content: { paddingHorizontal: 24, paddingBottom: 24 },
  title_text: { fontFamily: FontFamily.special_bold, fontSize: 20, color: colors.primaryText },
  person: { marginTop: 4, paddingHorizontal: 8, borderWidth: 1, borderColor: 'transparent', borderRadius: 8 },
  person_chosen: { backgroundColor: colors.primaryContent, borderColor: colors.borderContent },
  option: { marginTop: 12 },
});

/** Settles who performs a new appointment and where. Whoever books for herself alone is asked for the place only. */
class ServiceTypeSelectorComponent extends AnswerSheet<object, User | null, ServiceChoice, State> {
  override state: State = { object: null, professionalUsers: [], loading: false };
  private dialog = React.createRef<InstanceType<typeof DialogComponent>>();

  private get hasMoreProfessionals() {
    return application().resolveBusinessUser().hasMoreProfessionals;
  }

  /** A list that is missing is offered to be loaded again. */
  loadData = async () => {
    const current = this.turn('loadData');
    this.setState({ loading: true });
    const professionalUsers = await application().loadProfessionalUsers();
    if (current()) this.setState({ professionalUsers, loading: false });
  };

  protected override opened(professional: User | null) {
    const me = application().getUser()?.id;
    const other = this.state.professionalUsers.find(({ id }) => id !== me);
    this.setState({ object: professional ?? other ?? null });
    if (this.hasMoreProfessionals && !this.state.professionalUsers.length) this.loadData();
  }

  handleOnPressServiceType = (type: ServiceType) => {
    const { object } = this.state;
    if (object) this.answer({ professional: object, type });
    else this.dialog.current?.present({ title: texts.business_where_self_error, buttonPositiveTitle: texts.word_ok });
  };

  private say = (key: string) => {
    const own = application().isApplicationModeProfessional() ? 'business_where_self' : 'business_where';
    return texts.getString(own + key) ?? '';
  };

  protected override look() {
    const label = this.hasMoreProfessionals ? texts.business_where_self_choose : this.say('');
    return { snapPoints: [this.hasMoreProfessionals ? ('100%' as const) : 340], label, testID: 'service-type' };
  }

  renderPerson = (user: User) => (
    <PersonRow
      key={user.id}
      name={user.getFullName()}
      picture={user.getImage()}
      initials={user.getInitials()}
      selected={user.id === this.state.object?.id}
      onPress={() => this.setState({ object: user })}
      style={[this.styles.person, user.id === this.state.object?.id && this.styles.person_chosen]}
      testID={`service-type-person-${user.id}`}
    />
  );

  renderProfessionals() {
    const { professionalUsers, loading } = this.state;
    const me = application().getUser()?.id;
    const self = professionalUsers.filter(user => user.id === me && placesOf(user).length);
    const others = professionalUsers.filter(({ id }) => id !== me);
    return (
      <>
        <Text style={this.styles.title_text} accessibilityRole="header">
          {texts.business_where_self_choose}
        </Text>
        {self.length > 0 && <SimpleHeaderComponent title={texts.business_where_self_me} />}
        {self.map(this.renderPerson)}
        {(loading || others.length > 0) && <SimpleHeaderComponent title={texts.business_where_self_others} />}
        {others.map(this.renderPerson)}
        {loading && <ActivityIndicator color={this.colors.secondaryAccent} />}
        {!loading && !professionalUsers.length && (
          <>
            <Text style={this.styles.option}>{texts.business_where_failed}</Text>
            <LinkButtonComponent title={texts.word_retry} onPress={this.loadData} testID="service-type-retry" />
          </>
        )}
      </>
    );
  }

  renderPlaces() {
    const { object } = this.state;
    const known = object ? placesOf(object) : [];
    if (object && !known.length) return null;
    return (
      <>
        {this.hasMoreProfessionals ? (
          <SimpleHeaderComponent title={this.say('')} />
        ) : (
          <Text style={this.styles.title_text} accessibilityRole="header">
            {this.say('')}
          </Text>
        )}
        {known.map(({ type, key, icon }) => (
          <OptionCardComponent
            key={key}
            title={this.say(`_${key}`)}
            subtitle={this.say(`_${key}_text`)}
            icon={icon}
            onPress={() => this.handleOnPressServiceType(type)}
            style={this.styles.option}
            testID={`service-type-${key}`}
          />
        ))}
      </>
    );
  }

  protected override content() {
    return (
      <ScrollView contentContainerStyle={[this.styles.content, this.theme.tablet_center]}>
        {this.hasMoreProfessionals && this.renderProfessionals()}
        {this.renderPlaces()}
      </ScrollView>
    );
  }

  override render() {
    return (
      <>
        {super.render()}
        <DialogComponent ref={this.dialog} />
      </>
    );
  }
}

export default withAppearance(ServiceTypeSelectorComponent, styles);
