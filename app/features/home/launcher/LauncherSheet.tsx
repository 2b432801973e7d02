/*
 * Shows the launcher in a sheet of full height, under a header that closes it and, where something
 * can be added, offers to place an order. A tile and that button both leave through leaveFor,
 * which dismisses the sheet and then runs the callback from the props. No query is passed on, so
 * no search narrows the sections.
 */
import { ScrollView, Text } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { launcher } from '@/foundation/texts/launcher';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import HeaderComponent from '@/ui/headers/HeaderComponent';
import { Icon } from '@/ui/parts/Icon';
import { SheetComponent } from '@/ui/sheets/SheetComponent';
import AppLauncherSelectorComponent from './AppLauncherSelectorComponent';
import type { ShownApp } from './launcherSections';

const texts = textsOf(launcher);

interface LauncherSheetProps {
  canAddOrder: boolean;
  canAddService: boolean;
  onPressApp: (app: ShownApp) => void;
  onPressPlaceOrder: () => void;
}

const styles = (colors: Palette) => ({
  sale: {
    height: 36,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    marginRight: 4,
    paddingHorizontal: 12,
    backgroundColor: colors.primaryAccent,
    borderRadius: 18,
  },
  sale_text: { fontFamily: FontFamily.bold, fontSize: 15, color: colors.textOnDark },
  content: { paddingTop: 8, paddingBottom: 36 },
});

/** The way to every feature at once, for whoever does not want to look past the day for it. */
class LauncherSheet extends SheetComponent<LauncherSheetProps> {
  protected override look() {
    return { snapPoints: ['100%' as const], label: texts.launcher_title, testID: 'launcher' };
  }

  /** Nothing leads on from below a sheet. */
  private leaveFor(run: () => void) {
    // The order matters: the sheet is told to go before the callback opens something else. The
    // callback follows at once and does not wait for the closing to end.
    this.dismiss();
    run();
  }

  /**
   * An arrow field, because the header receives it as a bare function and it still needs this.
   */
  private renderSale = () => (
    <Touchable
      style={this.styles.sale}
      hitSlop={4}
      accessibilityLabel={texts.launcher_place_order}
      onPress={() => this.leaveFor(this.props.onPressPlaceOrder)}
      testID="launcher-place-order"
    >
      <Icon name="plus" size={18} color={this.colors.textOnDark} />
      <Text style={this.styles.sale_text}>{texts.launcher_place_order}</Text>
    </Touchable>
  );

  protected override content() {
    const { canAddOrder, canAddService, onPressApp } = this.props;
    // Either right is enough for the sale button and for apps that require something to sell.
    // Booking follows canAddService alone, so somebody who may only add orders sees no app with
    // the action add_service.
    const canAdd = canAddOrder || canAddService;
    return (
      <>
        <HeaderComponent
          title={texts.launcher_title}
          close
          onPressClose={this.dismiss}
          backTestID="launcher-close"
          rightButton={canAdd ? this.renderSale : undefined}
        />
        <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={this.styles.content}>
          <AppLauncherSelectorComponent
            canAdd={canAdd}
            canBook={canAddService}
            onPressApp={app => this.leaveFor(() => onPressApp(app))}
            testIDPrefix="launcher"
          />
        </ScrollView>
      </>
    );
  }
}

export default withAppearance(LauncherSheet, styles);
