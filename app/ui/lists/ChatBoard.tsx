import React, { type ReactNode } from 'react';
import {
  ActivityIndicator,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  Platform,
  ScrollView,
  Text,
  TextInput,
  type TextStyle,
  View,
} from 'react-native';
import type { Palette } from '@/foundation/palette';
import { BaseComponent, withAppearance } from '../base/BaseComponent';
import { FontFamily } from '../base/FontFamily';
import { Touchable } from '../controls/Touchable';
import { Icon } from '../parts/Icon';
import KeyboardAvoidingViewWrapper from '../parts/KeyboardAvoidingViewWrapper';
import BottomSheetSafeAreaMarginComponent from '../sheets/BottomSheetSafeAreaMarginComponent';

interface ChatBoardProps {
  /** What was said, the oldest first; each measures itself. */
  children: ReactNode;
  /** Stands above the first message. */
  greeting?: ReactNode;
  /** Stands above the field: what will be sent along. */
  about?: ReactNode;
  /** Whether she may write. */
  enabled: boolean;
  /** An answer is awaited, and nothing can be sent. */
  busy?: boolean;
  placeholder: string;
  sendLabel: string;
  onSend: (text: string) => void;
  testID: string;
}

const MOST_LETTERS = 1000;
/** Whoever is so near the end reads what comes, and whoever has scrolled up further stays there. */
const NEAR = 80;

const styles = (colors: Palette) => {
  const text: TextStyle = {
    minHeight: 44,
    paddingHorizontal: 16,
    paddingVertical: 11,
    fontFamily: FontFamily.regular,
    fontSize: 16,
    lineHeight: 22,
    color: colors.primaryText,
  };
  return {
    messages: { flexGrow: 1, justifyContent: 'flex-end', paddingHorizontal: 16, paddingVertical: 16 },
    bar: { backgroundColor: colors.secondaryContent, borderTopWidth: 1, borderTopColor: colors.borderContent },
    bar_line: { flexDirection: 'row', alignItems: 'flex-end', gap: 12, paddingHorizontal: 16, paddingVertical: 10 },
    field: { flex: 1, maxHeight: 120, backgroundColor: colors.primaryContent, borderRadius: 22, overflow: 'hidden' },
    /** The same text behind the field gives it its height. */
    measure: { ...text, opacity: 0 },
    input: { ...text, position: 'absolute', top: 0, right: 0, bottom: 0, left: 0, textAlignVertical: 'top' },
    send: {
      width: 35,
      height: 35,
      alignItems: 'center',
      justifyContent: 'center',
      marginBottom: 4.5,
      backgroundColor: colors.primaryAccent,
      borderRadius: 17.5,
    },
    send_busy: { backgroundColor: colors.disabled },
  };
};

/** What is said in a conversation, the newest at the bottom, over the field in which people write. */
class ChatBoard extends BaseComponent<ChatBoardProps, { text: string }> {
  override state = { text: '' };
  private list = React.createRef<ScrollView>();
  private isAtEnd = true;

  private handleOnScroll = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const { contentOffset, contentSize, layoutMeasurement } = nativeEvent;
    this.isAtEnd = contentSize.height - contentOffset.y - layoutMeasurement.height < NEAR;
  };
  private keepEnd = () => {
    if (this.isAtEnd) this.list.current?.scrollToEnd({ animated: false });
  };

  handleOnPressSend = () => {
    const { text } = this.state;
    if (!text.trim() || this.props.busy) return;
    this.isAtEnd = true;
    this.setState({ text: '' });
    this.props.onSend(text);
  };

  /** With a keyboard Ctrl and Enter send; Enter alone begins a new line, as on every phone. */
  private handleOnKeyPress = ({
    nativeEvent,
  }: {
    nativeEvent: { key: string; ctrlKey?: boolean; metaKey?: boolean };
  }) => {
    if (nativeEvent.key === 'Enter' && (nativeEvent.ctrlKey || nativeEvent.metaKey)) this.handleOnPressSend();
  };

  renderBar() {
    const { about, busy, placeholder, sendLabel, testID } = this.props;
    const { text } = this.state;
    return (
      <View style={this.styles.bar}>
        <View style={this.theme.tablet_center}>
          {about}
          <View style={this.styles.bar_line}>
            <View style={this.styles.field}>
              <Text style={this.styles.measure} aria-hidden>
                {`${text}\u200b`}
              </Text>
              <TextInput
                style={[this.styles.input, Platform.OS === 'web' && ({ outlineStyle: 'none' } as object)]}
                value={text}
                onChangeText={typed => this.setState({ text: typed })}
                onKeyPress={this.handleOnKeyPress as never}
                placeholder={placeholder}
                placeholderTextColor={this.colors.secondaryText}
                aria-label={placeholder}
                multiline
                maxLength={MOST_LETTERS}
                autoCapitalize="sentences"
                autoComplete="off"
                submitBehavior="newline"
                testID={`${testID}-input`}
              />
            </View>
            <Touchable
              style={[this.styles.send, busy && this.styles.send_busy]}
              hitSlop={5}
              accessibilityLabel={sendLabel}
              onPress={this.handleOnPressSend}
              testID={`${testID}-control-3`}
            >
              {busy ? (
                <ActivityIndicator size="small" color={this.colors.textOnDark} />
              ) : (
                <Icon name="send" size={20} color={this.colors.textOnDark} />
              )}
            </Touchable>
          </View>
        </View>
        <BottomSheetSafeAreaMarginComponent type="bottom" />
      </View>
    );
  }

  override render() {
    const { children, greeting, enabled } = this.props;
    return (
      <KeyboardAvoidingViewWrapper style={this.theme.flex_1}>
        <ScrollView
          ref={this.list}
          style={this.theme.flex_1}
          contentContainerStyle={[this.theme.tablet_center, this.styles.messages]}
          scrollEventThrottle={16}
          onScroll={this.handleOnScroll}
          onContentSizeChange={this.keepEnd}
          onLayout={this.keepEnd}
          keyboardShouldPersistTaps="handled"
        >
          {greeting}
          {children}
        </ScrollView>
        {enabled && this.renderBar()}
      </KeyboardAvoidingViewWrapper>
    );
  }
}

export default withAppearance(ChatBoard, styles);
