/*
 * Looks up on mounting which parts of a permission are missing and, on `request`, explains the
 * need in a sheet before the system is asked. `finish` settles the request, either with the
 * outcome of the Continue press or with false when the sheet goes first. Both paths compare the
 * resolver held in `complete` with the one they began with, so a late result cannot settle a newer
 * request. Wait for `onPermissionLoaded` before relying on `needPermission`, and call `request`
 * after that.
 */
import React from 'react';
import { Text, View } from 'react-native';
import { DeveloperConstants } from '@/foundation/DeveloperConstants';
import { error } from '@/foundation/logs/errors';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import { textsOf } from '@/foundation/texts/Localization';
import { permission } from '@/foundation/texts/permissions/permission';
import { permissions } from '@/platform/permissions';
import { Permissions } from '@/platform/permissions/contract';
import { BasePureComponent, withAppearance } from '../base/BaseComponent';
import ButtonComponent from '../controls/ButtonComponent';
import { Icon } from '../parts/Icon';
import { Sheet } from '../sheets/Sheet';
import { askForNotifications, sendsNotifications } from './notificationPermission';
import styles from './PermissionRequestComponent.styles';

const texts = textsOf(permission);

export { Permissions };

interface PermissionRequestProps {
  permission: Permissions;
  /** What is missing is known now. */
  onPermissionLoaded?: () => void;
}

/**
 * This name is handled by the component itself: it is looked up in the preferences and is not
 * passed to `permissions`.
 */
const NOTIFICATIONS = DeveloperConstants.PERMISSION_NOTIFICATIONS;
/**
 * Answers after which nothing is left to request. One that is not listed, such as "denied" or
 * "blocked", counts as missing.
 */
const PRESENT = ['granted', 'limited', 'unavailable'];

/**
 * The Record type demands an entry for each permission, so a new one without an explanation does
 * not compile. Titles and messages are text keys, looked up on rendering.
 */
const explanations: Record<
  Permissions,
  { icon: string; title: keyof typeof permission; message: keyof typeof permission }
> = {
  camera: { icon: 'camera-outline', title: 'permission_camera_title', message: 'permission_camera_message' },
  location: { icon: 'map-marker-outline', title: 'permission_location_title', message: 'permission_location_message' },
  notifications: {
    icon: 'bell-badge-outline',
    title: 'permission_notification_title',
    message: 'permission_notification_message',
  },
  storage: {
    icon: 'image-multiple-outline',
    title: 'permission_storage_title',
    message: 'permission_storage_message',
  },
  calendar: { icon: 'calendar', title: 'permission_calendar_title', message: 'permission_calendar_message' },
  bluetooth: { icon: 'bluetooth', title: 'permission_bluetooth_title', message: 'permission_bluetooth_message' },
};

/** Explains why a permission is needed before the system asks for it. */
class PermissionRequestComponent extends BasePureComponent<PermissionRequestProps> {
  private sheet = React.createRef<Sheet>();
  /**
   * Empty until the lookup has ended, so `needPermission` says false before that, even for a
   * denied permission.
   */
  private needPermissions: string[] = [];
  /**
   * The resolver of the request that waits for an answer, undefined when there is none. It also
   * serves as the identity of that request.
   */
  private complete?: (granted: boolean) => void;

  override componentDidMount() {
    // Not awaited: the component renders at once, and `onPermissionLoaded` marks the end of the
    // lookup.
    this.loadData();
  }

  /** What is missing is looked up once, when the component is mounted. */
  needPermission() {
    return this.needPermissions.length > 0;
  }

  isPresenting() {
    // It turns false with the answer, while the sheet may still be closing.
    return !!this.complete;
  }

  /** Answers whether it was granted. To be asked one at a time, while `needPermission`. */
  request() {
    return new Promise<boolean>(resolve => {
      // An earlier request still waiting gets a no before its resolver is overwritten; otherwise
      // its caller would wait for ever.
      this.complete?.(false);
      this.complete = resolve;
      this.sheet.current?.present(() => {
        // Runs when the sheet has gone. After Continue the field is already cleared, and after a
        // newer request it holds another resolver; in both cases this closing has nothing left to
        // answer.
        if (this.complete === resolve) this.finish(false);
      });
    });
  }

  private finish(granted: boolean) {
    // The code awaiting the promise resumes only after this method has ended, so a caller that
    // asks again at once finds the field cleared.
    this.complete?.(granted);
    this.complete = undefined;
    // Comes after the clearing, so the closing callback no longer recognises the request and does
    // not finish it twice.
    this.sheet.current?.dismiss();
  }

  private async loadData() {
    // Hides the imported text table of the same name within this method.
    const { permission } = this.props;
    const needed = permission === Permissions.NOTIFICATIONS ? [NOTIFICATIONS] : permissions.needed(permission);
    const missing: string[] = [];
    // Checked one after the other, which keeps the order of `needed`; the first one missing is the
    // one Continue asks for.
    for (const name of needed) if (await this.isMissing(name)) missing.push(name);
    // Set before the callback below, so an owner that reads `needPermission` in it gets the final
    // result.
    this.needPermissions = missing;
    this.props.onPermissionLoaded?.();
  }

  private async isMissing(name: string) {
    try {
      if (name === NOTIFICATIONS) {
        // False means not missing, so no request is offered whatever the preferences say.
        if (!sendsNotifications()) return false;
        const asked = await DatabaseManager.getInstance().getPreference(ApplicationPreference.NOTIFICATION_PERMISSION);
        // What counts is whether the question was put, not how it was answered. Null, when nothing
        // is stored, counts as missing.
        return asked !== 'true';
      }
      const answer = await permissions.check(name);
      console.log('PermissionRequestComponent/isMissing', name, answer);
      return !PRESENT.includes(answer);
    } catch (failure) {
      error('PermissionRequestComponent/isMissing', failure);
      // A failed check counts as missing, so the permission can still be requested.
      return true;
    }
  }

  private async ask(name: string) {
    if (name === NOTIFICATIONS) {
      const granted = await askForNotifications();
      // Stored after a yes and a no alike. If asking throws, this line is not reached, and a later
      // mount offers it again.
      await DatabaseManager.getInstance().setPreference(ApplicationPreference.NOTIFICATION_PERMISSION, 'true');
      return granted;
    }
    const answer = await permissions.request(name);
    console.log('PermissionRequestComponent/ask', name, answer);
    // Stricter than the lookup: "limited" is not missing there, but it is no grant here.
    return answer === 'granted';
  }

  handleOnPressAllow = async () => {
    // Kept from before the wait, as the field may hold another request's resolver, or none, once
    // the system has answered.
    const { complete } = this;
    let granted = false;
    try {
      // Needs at least one missing name, which is why `request` is meant for when `needPermission`
      // is true.
      granted = await this.ask(this.needPermissions[0]);
    } catch (failure) {
      // `granted` is still false here, so a failure ends the request as a refusal.
      error('PermissionRequestComponent/handleOnPressAllow', failure);
    }
    // Closed meanwhile, the request has its answer, and a new one may be waiting for its own.
    if (this.complete === complete) this.finish(granted);
  };

  renderContent = () => {
    const explanation = explanations[this.props.permission];
    return (
      <View style={this.styles.container}>
        {explanation && (
          <>
            <Icon name={explanation.icon} size={100} color={this.colors.secondaryAccent} />
            <Text style={this.styles.title_text} accessibilityRole="header">
              {texts[explanation.title]}
            </Text>
            <Text style={this.styles.message_text}>{texts[explanation.message]}</Text>
          </>
        )}
        <View style={this.styles.space} />
        <ButtonComponent title={texts.word_continue} onPress={this.handleOnPressAllow} style={this.styles.button} />
      </View>
    );
  };

  override render() {
    // A value without an explanation leaves the sheet without a label, and `renderContent` then
    // shows the button alone.
    const title = explanations[this.props.permission]?.title;
    return (
      <Sheet
        ref={this.sheet}
        snapPoints={[360]}
        label={title && texts[title]}
        enableContentPanning
        testID="permission-request"
      >
        {this.renderContent}
      </Sheet>
    );
  }
}

export default withAppearance(PermissionRequestComponent, styles);
