/*
 * Shows a sheet with a membership's entry code as a QR picture and, where there is one, as a
 * barcode. Opening it clears what was shown before, settles which vehicle the code is for and
 * requests the code. The state then moves from waiting to a code or a problem, and a timer turns
 * the code into a problem when it expires. From there a new code can be asked for, which goes
 * through the same steps again.
 */
import { code128, drawingSVG } from 'bwip-js/generic';
import React from 'react';
import { ActivityIndicator, ScrollView, Text, View } from 'react-native';
import QRCode from 'react-native-qrcode-svg';
import { SvgXml } from 'react-native-svg';
import { ConnectionManager } from '@/api/ConnectionManager';
import { SubscriptionCodesApi } from '@/api/subscriptionCodes';
import { error } from '@/foundation/logs/errors';
import { connectionErrorTitle } from '@/foundation/logs/errorTitles';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { membership as membershipTexts } from '@/foundation/texts/membership';
import type { UserVehicle } from '@/models/customers/UserVehicle';
import type { SubscriptionCode } from '@/models/subscriptions/SubscriptionCode';
import type { SubscriptionSubscriber } from '@/models/subscriptions/SubscriptionSubscriber';
import { type Navigation, navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { theme } from '@/ui/base/theme';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import { SheetComponent } from '@/ui/sheets/SheetComponent';
import VehicleListSelectorComponent from './VehicleListSelectorComponent';

const texts = textsOf(membershipTexts);

interface QRProps {
  /** Of a page from which more about the membership can be opened. */
  navigation?: Navigation;
  testID?: string;
}

interface State {
  /** None while it is awaited. */
  issued: SubscriptionCode | null;
  /** Why there is none to show. */
  problem: string | null;
  /** That the membership is for. */
  vehicles: UserVehicle[];
}

const styles = (colors: Palette) => ({
  container: { ...theme(colors).tablet_center, alignItems: 'center', gap: 12, padding: 24 },
  title: { fontFamily: FontFamily.special_bold, fontSize: 20, color: colors.primaryText, textAlign: 'center' },
  text: { fontFamily: FontFamily.regular, fontSize: 16, color: colors.secondaryText, textAlign: 'center' },
  code: { padding: 16, backgroundColor: colors.backgroundLight, borderRadius: 16 },
  bars: { alignSelf: 'stretch', height: 120, padding: 12, backgroundColor: colors.backgroundLight, borderRadius: 8 },
  number: { fontFamily: FontFamily.medium, fontSize: 20, letterSpacing: 2, color: colors.primaryText },
  wait: { height: 250, justifyContent: 'center' },
  button: { alignSelf: 'stretch' },
});

/** What a member holds out at the counter. Each code lets her in once, so every opening asks for a new one. */
class SubscriptionQRComponent extends SheetComponent<QRProps, SubscriptionSubscriber, State> {
  override state: State = { issued: null, problem: null, vehicles: [] };
  private vehicles = React.createRef<InstanceType<typeof VehicleListSelectorComponent>>();

  /** Where several vehicles belong to it, she says with which one she comes. */
  protected override opened(membership: SubscriptionSubscriber) {
    const vehicles = membership.getVehicles();
    this.setState({ issued: null, problem: null, vehicles });
    const details = membership.details ?? [];
    // With one vehicle or none there is nothing to ask: the first detail's id is used, or null
    // where the membership has no details.
    if (vehicles.length < 2) return void this.issue(membership, details[0]?.id ?? null);
    this.vehicles.current?.present([], ([vehicle]) => {
      // The chooser gives back a vehicle, but the code is requested by detail, so the detail that
      // holds it is looked up. Number on both sides lets 12 match an id that came as text; without
      // a match null is sent.
      const detail = details.find(({ vehicleId }) => Number(vehicleId) === Number(vehicle.id));
      this.issue(membership, detail?.id ?? null);
    });
  }

  private async issue({ id }: SubscriptionSubscriber, detailId: number | null) {
    // Each request takes a new turn, and what an older one brings is not shown: neither its code
    // nor its failure nor its expiry. Otherwise the timer of a first code could declare a second
    // one expired.
    const isCurrent = this.turn('code');
    this.setState({ issued: null, problem: null });
    try {
      const me = ApplicationManager.getInstance().getUser()?.id ?? null;
      const issued = await ConnectionManager.getInstance(SubscriptionCodesApi).generateSubscriptionCode(
        me,
        id,
        detailId,
      );
      if (!isCurrent()) return;
      this.setState({ issued });
      // Milliseconds until the code runs out: 60 seconds ahead gives 60000. If the device's clock
      // is already past that moment the figure is negative and counts as 0, so the notice comes
      // without delay.
      const left = Number(issued.expiresAt) - Date.now();
      this.later(Math.max(0, left), () => isCurrent() && this.setState({ problem: texts.membership_expired }));
    } catch (failure) {
      // Logged even when outdated, but put on the screen only for the newest request.
      error('SubscriptionQRComponent/issue', failure);
      if (isCurrent()) this.setState({ problem: connectionErrorTitle(failure) });
    }
  }

  protected override look({ subscription }: SubscriptionSubscriber) {
    return {
      snapPoints: ['100%' as const],
      label: subscription?.name ?? texts.word_membership,
      testID: this.props.testID ?? 'membership-code',
    };
  }

  private openDetails(membership: SubscriptionSubscriber) {
    this.dismiss();
    navigate(this.props.navigation, Screens.CUSTOMER_MEMBERSHIP, {
      subscriptionSubscriberSerialized: membership.getSerialized(),
    });
  }

  /**
   * The QR picture carries the code and the bars carry the separate barcode; without a barcode
   * neither bars nor number are drawn. bwip-js returns the bars as SVG text, which SvgXml then
   * renders.
   */
  private renderCode({ code, barcode }: SubscriptionCode) {
    return (
      <>
        <View style={this.styles.code} role="img" aria-label={code ?? undefined}>
          <QRCode value={code ?? ''} size={250} />
        </View>
        {!!barcode && (
          <>
            <View style={this.styles.bars}>
              <SvgXml xml={code128({ bcid: 'code128', text: barcode }, drawingSVG())} width="100%" height="100%" />
            </View>
            <Text style={this.styles.number} selectable>
              {barcode}
            </Text>
          </>
        )}
      </>
    );
  }

  protected override content(membership: SubscriptionSubscriber) {
    // A problem, a code and the wait for one exclude each other on the screen. The problem wins
    // even while issued is still set, which is how an expired code disappears. The button for a
    // new code calls opened, so with several vehicles the question is put again.
    const { issued, problem } = this.state;
    return (
      <ScrollView contentContainerStyle={this.styles.container}>
        <Text style={this.styles.title} accessibilityRole="header">
          {membership.subscription?.name}
        </Text>
        <Text style={this.styles.text}>{problem ?? texts.membership_show}</Text>
        {!problem && issued && this.renderCode(issued)}
        {!problem && !issued && <ActivityIndicator style={this.styles.wait} color={this.colors.secondaryAccent} />}
        {problem && (
          <ButtonComponent
            title={texts.membership_new_code}
            onPress={() => this.opened(membership)}
            style={this.styles.button}
            testID="membership-code-new"
          />
        )}
        {this.props.navigation && (
          <ButtonComponent
            title={texts.membership_details}
            inverse
            onPress={() => this.openDetails(membership)}
            style={this.styles.button}
            testID="membership-details"
          />
        )}
      </ScrollView>
    );
  }

  /**
   * The chooser stands beside the sheet, not within its content, and takes its list from the state
   * that opened has filled.
   */
  override render() {
    return (
      <>
        {super.render()}
        <VehicleListSelectorComponent ref={this.vehicles} vehicles={this.state.vehicles} />
      </>
    );
  }
}

export default withAppearance(SubscriptionQRComponent, styles);
