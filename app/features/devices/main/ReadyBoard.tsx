import { Text, View } from 'react-native';
import type { EventType } from '@/foundation/EventManager';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { paymentDevices } from '@/foundation/texts/payments/paymentDevices';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { OwnedBoard } from '@/ui/archetypes/OwnedBoard';
import { registerStylesFactory } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import IconButton from '@/ui/controls/IconButton';
import AvatarComponent from '@/ui/parts/AvatarComponent';
import StatusBadge from '@/ui/parts/StatusBadge';
import BottomSheetSafeAreaMarginComponent from '@/ui/sheets/BottomSheetSafeAreaMarginComponent';

const texts = textsOf(paymentDevices);

export interface DeviceRecord {
  id?: unknown;
  name?: string | null;
}

const styles = (colors: Palette) => ({
  container: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 16, padding: 24 },
  business: { fontFamily: FontFamily.special_bold, fontSize: 32, textAlign: 'center', color: colors.primaryText },
  state: { marginTop: 8 },
  device: { fontFamily: FontFamily.regular, fontSize: 15, textAlign: 'center', color: colors.secondaryText },
  foot: { alignItems: 'center', paddingBottom: 24 },
  settings: { position: 'absolute', top: 24, right: 24 },
});

/** What a device shows that waits to be asked for something: whose it is, and that it is ready. */
export abstract class ReadyBoard extends OwnedBoard<DeviceRecord> {
  abstract override about(): { name: string; testID: string; event: EventType; key: string };
  /** Before the number by which printers and others name it. */
  protected abstract readonly mark: string;
  protected abstract readRecord(): Promise<DeviceRecord | null>;
  protected abstract follow(): Promise<unknown>;

  protected get recordEvent() {
    return this.about().event;
  }
  protected goneTexts() {
    return {
      title: texts.payment_device_gone,
      subtitle: texts.payment_device_gone_text,
      buttonTitle: texts.payment_device_settings,
    };
  }

  protected override async start() {
    this.keep({ items: [(await this.readRecord()) ?? {}] });
    await this.follow();
  }

  protected waiting() {
    return null;
  }

  board([record]: readonly DeviceRecord[]) {
    const { isGone, isConnected } = this.state;
    const business = ApplicationManager.getInstance().getBusiness();
    if (isGone) return this.renderGone();
    return (
      <>
        <BottomSheetSafeAreaMarginComponent type="top" />
        <View style={this.styles.container}>
          <AvatarComponent size={144} source={business?.resourceUrl} placeholderIcon="storefront-outline" />
          <Text style={this.styles.business} accessibilityRole="header">
            {business?.name}
          </Text>
          <StatusBadge
            text={isConnected ? texts.payment_device_ready : texts.payment_device_offline}
            color={isConnected ? this.colors.positive : this.colors.aux03}
            style={this.styles.state}
          />
        </View>
        <View style={this.styles.foot}>
          <Text style={this.styles.device} testID={`${this.about().testID}-device`}>
            {[record.name, record.id && `${this.mark}:${record.id}`].filter(Boolean).join(' · ')}
          </Text>
        </View>
        <IconButton
          icon="cog-outline"
          label={texts.payment_device_settings}
          onPress={this.handleOnPressSettings}
          style={this.styles.settings}
          testID={`${this.about().testID}-settings`}
        />
      </>
    );
  }
}
registerStylesFactory(ReadyBoard, styles);
