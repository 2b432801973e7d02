/*
 * Collects stars, badges, a comment and, for a professional of a business, a second row of stars,
 * and sends them as one rating of a service. The ratingType decides which badges are offered,
 * whose name and picture appear and which request goes out. What is entered lives in the state
 * until the send handler reads it from there; a success is announced through EventManager before
 * the host is told. The host's onDone also serves the "later" button, so a call to it is no proof
 * that a rating exists.
 */
import { ScrollView, Text, View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { OrderListsApi } from '@/api/orderLists';
import { EventManager, EventType } from '@/foundation/EventManager';
import { underWhite } from '@/foundation/format/colors';
import { getInitialsFromName } from '@/foundation/format/names';
import { error } from '@/foundation/logs/errors';
import { connectionErrorTitle } from '@/foundation/logs/errorTitles';
import { hasReference } from '@/foundation/logs/ServerError';
import type { Palette } from '@/foundation/palette';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { serviceRecords } from '@/foundation/texts/services/serviceRecords';
import { AssignType, type Badge } from '@/models/accounts/Badge';
import { RatingType } from '@/models/orders/Rating';
import type { Service } from '@/models/orders/Service';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import { theme } from '@/ui/base/theme';
import ActionBar from '@/ui/controls/ActionBar';
import StarsComponent from '@/ui/controls/StarsComponent';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import { Touchable } from '@/ui/controls/Touchable';
import AvatarComponent from '@/ui/parts/AvatarComponent';
import { Icon } from '@/ui/parts/Icon';

const texts = textsOf(serviceRecords);

export interface RatingQuestion {
  service: Service;
  ratingType: RatingType;
}

interface RatingFormProps extends RatingQuestion {
  /** It was sent, or had been sent before. */
  onDone: () => void;
}

interface State {
  /**
   * From 0, which means no star yet, to the number tapped. While it is 0 the send button is
   * disabled and the badges, the comment and the business stars stay hidden.
   */
  value: number;
  /** Of the business, beside its professional. */
  businessValue: number;
  /**
   * Holds just the badges meant for the rated side. It is empty until they have loaded, and stays
   * so if the loading fails.
   */
  badges: Badge[];
  /**
   * Ids of the chosen badges, in the order they were tapped.
   */
  chosen: number[];
  comment: string;
  sending: boolean;
  /**
   * The text of the alert, or null for none. It is cleared when a new attempt starts.
   */
  problem: string | null;
}

/**
 * The most characters the comment field accepts. Trimming before sending can only shorten the
 * text, so the limit holds for the request too.
 */
const LONGEST = 500;

const styles = (colors: Palette) => ({
  container: { ...theme(colors).tablet_center, alignItems: 'center', gap: 12, padding: 24 },
  title: {
    fontFamily: FontFamily.special_bold,
    fontSize: 20,
    color: colors.primaryText,
    textAlign: 'center',
  },
  text: { fontFamily: FontFamily.regular, fontSize: 16, color: colors.secondaryText, textAlign: 'center' },
  badges: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center' },
  badge: { width: 100, height: 108, alignItems: 'center', gap: 8, paddingTop: 8 },
  circle: {
    ...theme(colors).elevation2,
    width: 60,
    height: 60,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.secondaryContent,
    borderWidth: 1.5,
    borderColor: colors.borderContent,
    borderRadius: 30,
  },
  circle_chosen: { borderColor: colors.positive },
  check: {
    position: 'absolute',
    top: -4,
    right: -4,
    width: 20,
    height: 20,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: underWhite(colors.positive, 'marks'),
    borderRadius: 10,
  },
  badge_text: { fontFamily: FontFamily.regular, fontSize: 14, color: colors.primaryText, textAlign: 'center' },
  comment: { alignSelf: 'stretch' },
  comment_text: { minHeight: 80, maxHeight: 160 },
  problem: { fontFamily: FontFamily.medium, fontSize: 15, color: colors.primaryText, textAlign: 'center' },
});

/** How a visit was: of the customer, or of who served her. */
class RatingForm extends ManagedComponent<RatingFormProps, State> {
  override state: State = {
    value: 0,
    businessValue: 0,
    badges: [],
    chosen: [],
    comment: '',
    sending: false,
    problem: null,
  };

  override componentDidMount() {
    // The check is taken before the request and asked again when the badges arrive, so a result
    // that is no longer wanted doesn't reach the state. A failure is only logged, since a rating
    // can be sent without badges.
    const isCurrent = this.turn('badges');
    const assignType = this.isOfCustomer ? AssignType.CUSTOMER : AssignType.PROFESSIONAL;
    ApplicationManager.getInstance()
      .getBadges()
      .then(badges => isCurrent() && this.setState({ badges: badges.filter(one => one.assignType === assignType) }))
      .catch(failure => error('RatingForm/getBadges', failure));
  }

  private get isOfCustomer() {
    return this.props.ratingType === RatingType.CUSTOMER_RATING;
  }

  /**
   * The customer's picture comes from the customer record, or from the requesting user where there
   * is no such record. A missing name becomes an empty string, because the title and the initials
   * both work on a string.
   */
  private get person() {
    const { service } = this.props;
    const { professionalUser } = service;
    if (!this.isOfCustomer) return { name: professionalUser?.getFullName() ?? '', image: professionalUser?.getImage() };
    return { name: service.getCustomerName() ?? '', image: (service.getCustomer() ?? service.requestUser)?.getImage() };
  }

  /**
   * Builds the request from the props and the state and returns its promise without catching, so
   * that failures reach handleOnPressSend. For a customer both requestUserId and customerId are
   * passed on.
   */
  private send() {
    const { id, orderId, requestUserId, customerId, professionalUserId, businessId } = this.props.service;
    const { value, businessValue, chosen } = this.state;
    // A comment of nothing but spaces trims to an empty string and is sent as null.
    const comment = this.state.comment.trim() || null;
    const me = ApplicationManager.getInstance().getUser()?.id ?? null;
    const client = ConnectionManager.getInstance(OrderListsApi);
    if (this.isOfCustomer)
      return client.rateCustomer(me, orderId, id, requestUserId, customerId, comment, value, chosen);
    // The second row of stars is optional: with a businessId of 5, four stars send 4, while
    // untouched stars (0) send null. Without a businessId it is null as well.
    const ofBusiness = businessId && businessValue ? businessValue : null;
    return client.rateProfessional(me, orderId, id, professionalUserId, comment, value, chosen, ofBusiness, businessId);
  }

  handleOnPressSend = async () => {
    // Sets the button to loading and takes away the message of an earlier attempt before the
    // request starts.
    this.setState({ sending: true, problem: null });
    try {
      // The await keeps the order: the event and onDone follow only after the request has
      // succeeded. If it fails, both are skipped and the form keeps all that was entered.
      await this.send();
      const rated = { serviceId: this.props.service.id, value: this.state.value };
      EventManager.getInstance().dispatchEvent(EventType.SERVICE_RATING_CHANGED, rated);
      // The sending flag stays true here, as the hosts answer by dismissing the sheet or going
      // back.
      this.props.onDone();
    } catch (failure) {
      error('RatingForm/handleOnPressSend', failure);
      // A rating that exists already gets a text of its own; other failures get the general title
      // for connection errors. Either way sending returns to false, so the button can be used
      // again.
      const isKnown = hasReference(failure, 'rating/exists');
      this.setState({ sending: false, problem: isKnown ? texts.service_rate_again : connectionErrorTitle(failure) });
    }
  };

  /**
   * Builds a new array and leaves the one in the state untouched. With [3, 7] chosen, tapping 7
   * gives [3], and tapping 5 after that gives [3, 5].
   */
  private toggle = (id: number) => {
    const { chosen } = this.state;
    this.setState({ chosen: chosen.includes(id) ? chosen.filter(one => one !== id) : [...chosen, id] });
  };

  /**
   * Gives a star its label from its number; both rows of stars share it.
   */
  private nameStar = (stars: number) => fillText(texts.service_rate_star, { value: stars });

  renderBadge = (badge: Badge) => {
    // Derived from the chosen ids at each render, so the ring, the check mark and aria-pressed
    // can't disagree with what will be sent.
    const isChosen = this.state.chosen.includes(badge.id!);
    return (
      <Touchable
        key={badge.id}
        style={this.styles.badge}
        onPress={() => this.toggle(badge.id!)}
        aria-pressed={isChosen}
        testID="rating-badge"
      >
        <View style={[this.styles.circle, isChosen && this.styles.circle_chosen]}>
          <Icon name={badge.icon ?? 'star'} size={28} color={badge.getColor()} />
          {isChosen && (
            <View style={this.styles.check}>
              <Icon name="check" size={14} color={this.colors.textOnDark} />
            </View>
          )}
        </View>
        <Text style={this.styles.badge_text} numberOfLines={2}>
          {badge.getName()}
        </Text>
      </Touchable>
    );
  };

  /**
   * The form opens in two steps: first the stars alone, then, once value is above 0, the badges
   * and the comment. The business stars join them only when a professional is rated and the
   * service has a businessId.
   */
  override render() {
    const { service } = this.props;
    const { value, businessValue, badges, comment, sending, problem } = this.state;
    const { name, image } = this.person;
    const question = this.isOfCustomer ? texts.service_rate_customer : texts.service_rate_professional;
    return (
      <>
        <ScrollView style={this.theme.flex_1} contentContainerStyle={this.styles.container}>
          <AvatarComponent size={90} source={image} initials={getInitialsFromName(name)} />
          <Text style={this.styles.title} accessibilityRole="header">
            {fillText(question, { value: name })}
          </Text>
          <Text style={this.styles.text}>{service.getDisplayName()}</Text>
          <StarsComponent
            value={value}
            label={this.nameStar}
            onPress={stars => this.setState({ value: stars })}
            testID="rating-star"
          />
          {value > 0 && (
            <>
              <View style={this.styles.badges}>{badges.map(this.renderBadge)}</View>
              <TextInputComponent
                placeholder={texts.service_rate_comment}
                value={comment}
                onChangeText={text => this.setState({ comment: text })}
                maxLength={LONGEST}
                multiline
                style={this.styles.comment}
                textStyle={this.styles.comment_text}
                testID="rating-comment"
              />
              {!this.isOfCustomer && !!service.businessId && (
                <>
                  <Text style={this.styles.text}>{texts.service_rate_business}</Text>
                  <StarsComponent
                    value={businessValue}
                    label={this.nameStar}
                    onPress={stars => this.setState({ businessValue: stars })}
                    testID="rating-business-star"
                  />
                </>
              )}
            </>
          )}
          {problem && (
            <Text style={this.styles.problem} role="alert">
              {problem}
            </Text>
          )}
        </ScrollView>
        <ActionBar
          main={{
            title: texts.service_rate_send,
            disabled: !value,
            loading: sending,
            onPress: this.handleOnPressSend,
            testID: 'rating-send',
          }}
          other={{ title: texts.service_rate_later, onPress: this.props.onDone, testID: 'rating-later' }}
        />
      </>
    );
  }
}

export default withAppearance(RatingForm, styles);
