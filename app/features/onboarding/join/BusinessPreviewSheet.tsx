/*
 * Shows the picture, name, category and address of one business in a sheet, with a button that
 * asks to join it. The caller presents it with a business and a callback, and the callback
 * receives the membership the server returned. While the request runs, a loading cover is set
 * through a ref. A failure keeps the sheet open with its title in place of the details, and the
 * button can be pressed again.
 */
import React from 'react';
import { Text, View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { TeamApi } from '@/api/team';
import { error } from '@/foundation/logs/errors';
import { connectionErrorTitle } from '@/foundation/logs/errorTitles';
import type { Palette } from '@/foundation/palette';
import { businessOpening } from '@/foundation/texts/businesses/businessOpening';
import { textsOf } from '@/foundation/texts/Localization';
import type { Business } from '@/models/business/Business';
import type { BusinessUser } from '@/models/team/BusinessUser';
import { AnswerSheet } from '@/ui/archetypes/AnswerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { warningColor } from '@/ui/base/theme';
import ActionBar from '@/ui/controls/ActionBar';
import ContainerLoadingComponent, { LoadingStatus } from '@/ui/dialogs/ContainerLoadingComponent';
import ResourceImageComponent from '@/ui/parts/ResourceImageComponent';
import { ResourceResizeType } from '@/ui/parts/ResourceResizeType';

const texts = textsOf(businessOpening);
/**
 * The sheet's one snap point, so it does not grow with its content; names are cut at two lines and
 * details at one.
 */
const HEIGHT = 420;

const styles = (colors: Palette) => ({
  content: { flex: 1, alignItems: 'center', gap: 4, paddingHorizontal: 24, paddingTop: 16 },
  picture: { width: 200, height: 200, marginBottom: 8, borderRadius: 16 },
  name: { fontFamily: FontFamily.special_bold, fontSize: 20, textAlign: 'center', color: colors.primaryText },
  detail: { fontFamily: FontFamily.regular, fontSize: 15, textAlign: 'center', color: colors.secondaryText },
  problem: { fontFamily: FontFamily.regular, fontSize: 15, textAlign: 'center', color: warningColor(colors) },
});

interface State {
  /**
   * Title of the last failure, or null. While it is set, it takes the place of the category and
   * address.
   */
  problem: string | null;
}

/** A business from near enough to know that it is the right one. Answers with the membership that was asked for. */
class BusinessPreviewSheet extends AnswerSheet<object, Business, BusinessUser, State> {
  override state: State = { problem: null };
  /**
   * Null until the content has been mounted, hence the optional calls on it.
   */
  private loading = React.createRef<InstanceType<typeof ContainerLoadingComponent>>();

  /**
   * The same sheet serves one business after another, so a failure left from the last one has to
   * be cleared before this one is shown.
   */
  protected override opened() {
    this.setState({ problem: null });
  }

  protected override look({ name }: Business) {
    return { snapPoints: [HEIGHT], label: name ?? '', testID: 'business-join-preview' };
  }

  handleOnPressRequest = async ({ id }: Business) => {
    // The check returned here says whether this is still the latest turn. A reply that comes after
    // a newer turn neither answers nor shows its problem, so it cannot end up under another
    // business.
    const isCurrent = this.turn('request');
    this.setState({ problem: null });
    this.loading.current?.setStatus(LoadingStatus.LOADING);
    try {
      const member = await ConnectionManager.getInstance(TeamApi).businessUserRequest(id);
      if (isCurrent()) this.answer(member);
    } catch (failure) {
      // Logged before the turn is checked, so an outdated failure leaves a trace too, though it is
      // not shown.
      error('BusinessJoinComponent/handleOnPressRequest', failure);
      if (isCurrent()) this.setState({ problem: connectionErrorTitle(failure) });
    }
    // Reached after success and failure alike, because the catch does not throw again; otherwise
    // the cover would stay over the button.
    this.loading.current?.setStatus(LoadingStatus.NONE);
  };

  protected override content(business: Business) {
    const { problem } = this.state;
    // Undefined when the business has no detail or no public address. The filter below drops
    // whatever is missing: with a category and no address, one line is drawn and no gap is left.
    const place = business.businessDetail?.getPublicAddress()?.getSanitizedText();
    return (
      <ContainerLoadingComponent ref={this.loading}>
        <View style={this.styles.content}>
          <ResourceImageComponent
            source={business.getImage()}
            placeholderIcon="storefront-outline"
            resourceSizeType={ResourceResizeType.MEDIUM}
            contentStyle={this.styles.picture}
          />
          <Text style={this.styles.name} numberOfLines={2} accessibilityRole="header">
            {business.name}
          </Text>
          {!!problem && <Text style={this.styles.problem}>{problem}</Text>}
          {!problem &&
            [business.businessCategory?.getName(), place].filter(Boolean).map(detail => (
              <Text key={detail} style={this.styles.detail} numberOfLines={1}>
                {detail}
              </Text>
            ))}
        </View>
        <ActionBar
          main={{
            title: texts.business_request,
            onPress: () => this.handleOnPressRequest(business),
            testID: 'business-join-request',
          }}
        />
      </ContainerLoadingComponent>
    );
  }
}

export default withAppearance(BusinessPreviewSheet, styles);
