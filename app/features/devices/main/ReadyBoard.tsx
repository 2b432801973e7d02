/*
 * Base for the idle screens of devices. On start it reads the device's record, keeps it as the
 * single item and then begins to follow payments. The board shows the business, the device's label
 * and a state badge, either across the whole screen or, once ScreenAds reports ads, in a corner
 * above them. Subclasses supply the record, the listener, the mark and the event, and may override
 * the ready text or the board itself.
 */
import { Text, View } from 'react-native';
import ScreenAds from '@/features/media/rail/ScreenAds';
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

/**
 * Both fields are optional, so the empty object that start falls back on is a valid record.
 */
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
  // Over pictures of any colour.
  corner: {
    position: 'absolute',
    left: 24,
    bottom: 24,
    maxWidth: '85%',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 12,
    paddingRight: 20,
    backgroundColor: colors.secondaryContent,
    borderRadius: 16,
  },
  corner_texts: { flexShrink: 1 },
  corner_name: { fontFamily: FontFamily.special_bold, fontSize: 18, color: colors.primaryText },
  corner_device: { fontFamily: FontFamily.regular, fontSize: 14, color: colors.secondaryText },
  settings_over: { backgroundColor: colors.secondaryContent, borderRadius: 22 },
});

/** What a device shows that waits to be asked for something: whose it is, and that it is ready. */
export abstract class ReadyBoard extends OwnedBoard<DeviceRecord, { hasAds: boolean }> {
  /**
   * Narrowed so that a subclass has to name an event and a key; recordEvent and the test ids below
   * read from it.
   */
  abstract override about(): { name: string; testID: string; event: EventType; key: string };
  /** Before the number by which printers and others name it. */
  protected abstract readonly mark: string;
  /** Customers need not read over the ads that all is well. */
  protected readonly isForStaff: boolean = false;
  /** What it says of itself while all is well. */
  protected describeReady(_record: DeviceRecord) {
    return texts.payment_device_ready;
  }
  /**
   * Null when the device has no record; start turns that into an empty one.
   */
  protected abstract readRecord(): Promise<DeviceRecord | null>;
  protected abstract follow(): Promise<unknown>;

  /**
   * Keeps the fields of the parent's state and starts without ads, so the whole board shows until
   * ScreenAds says otherwise.
   */
  protected override extra() {
    return { ...super.extra(), hasAds: false };
  }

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
    // Kept before follow is awaited, so the board can be drawn while the listener is still being
    // set up. The fallback makes sure there is one item, since board reads fields of the first
    // without checking it.
    this.keep({ items: [(await this.readRecord()) ?? {}] });
    await this.follow();
  }

  protected waiting() {
    return null;
  }

  /**
   * With the mark PD, id 7 and the name Bar give "Bar · PD:7", the id alone gives "PD:7", and an
   * empty record gives an empty string, because missing parts are filtered out before joining.
   */
  private nameOf({ id, name }: DeviceRecord) {
    return [name, id && `${this.mark}:${id}`].filter(Boolean).join(' · ');
  }

  board([record]: readonly DeviceRecord[]) {
    // Comes first, so a device that is gone shows neither ads nor the settings button in the
    // corner.
    if (this.state.isGone) return this.renderGone();
    // ScreenAds is rendered in both cases, as it is the one that reports through onChange whether
    // there are ads. Rendering it only when hasAds is true would leave the flag false for good.
    const { hasAds } = this.state;
    return (
      <>
        <ScreenAds
          deviceId={record.id as number}
          navigation={this.props.navigation}
          onChange={hasAds => this.note({ hasAds })}
        />
        {hasAds ? this.renderCorner(record) : this.renderWhole(record)}
        <IconButton
          icon="cog-outline"
          label={texts.payment_device_settings}
          onPress={this.handleOnPressSettings}
          style={[this.styles.settings, hasAds && this.styles.settings_over]}
          testID={`${this.about().testID}-settings`}
        />
      </>
    );
  }

  /** Leaves the screen to the ads. */
  private renderCorner(record: DeviceRecord) {
    // The business may be absent, hence the optional reads and the storefront placeholder. The
    // badge below appears for staff at any time, and for customers only when the connection is
    // lost.
    const business = ApplicationManager.getInstance().getBusiness();
    return (
      <View style={this.styles.corner}>
        <AvatarComponent size={48} source={business?.resourceUrl} placeholderIcon="storefront-outline" />
        <View style={this.styles.corner_texts}>
          <Text style={this.styles.corner_name}>{business?.name}</Text>
          <Text style={this.styles.corner_device} testID={`${this.about().testID}-device`}>
            {this.nameOf(record)}
          </Text>
          {(this.isForStaff || !this.state.isConnected) && this.renderState(record, texts.connection_none)}
        </View>
      </View>
    );
  }

  /**
   * The caller passes the offline text because the corner and the whole board word it differently.
   * While connected, the text comes from describeReady, which a subclass can override.
   */
  private renderState(record: DeviceRecord, offline: string) {
    const { isConnected } = this.state;
    return (
      <StatusBadge
        text={isConnected ? this.describeReady(record) : offline}
        color={isConnected ? this.colors.positive : this.colors.aux03}
        style={this.styles.state}
      />
    );
  }

  private renderWhole(record: DeviceRecord) {
    const business = ApplicationManager.getInstance().getBusiness();
    return (
      <>
        <BottomSheetSafeAreaMarginComponent type="top" />
        <View style={this.styles.container}>
          <AvatarComponent size={144} source={business?.resourceUrl} placeholderIcon="storefront-outline" />
          <Text style={this.styles.business} accessibilityRole="header">
            {business?.name}
          </Text>
          {this.renderState(record, texts.payment_device_offline)}
        </View>
        <View style={this.styles.foot}>
          <Text style={this.styles.device} testID={`${this.about().testID}-device`}>
            {this.nameOf(record)}
          </Text>
        </View>
      </>
    );
  }
}
// This class is abstract and not wrapped by withAppearance, so its styles are registered here; the
// subclasses that are wrapped pass none of their own.
registerStylesFactory(ReadyBoard, styles);
