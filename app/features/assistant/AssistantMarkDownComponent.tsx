/*
 * Turns Markdown into native views coloured from the palette. useMarkdown parses the text and
 * takes links, pictures and raw HTML from the SafeRenderer, while other elements keep the base
 * rendering with the styles given here. The renderer holds the plain text style, so a link that it
 * refuses looks like the words around it.
 */
import type { ReactNode } from 'react';
import { Linking, Text, type TextStyle, View } from 'react-native';
import { Renderer, useMarkdown } from 'react-native-marked';
import { getThemeColors } from '@/foundation/palette';
import { FontFamily } from '@/ui/base/FontFamily';

/** An answer comes from outside: it opens secure pages only, and fetches no picture that would tell who reads it. */
class SafeRenderer extends Renderer {
  constructor(private readonly plain: TextStyle) {
    super();
  }
  override link(children: string | ReactNode[], href: string, style?: TextStyle) {
    const isSafe = /^https:\/\//i.test(href);
    return (
      <Text
        key={this.getKey()}
        style={isSafe ? style : this.plain}
        accessibilityRole={isSafe ? 'link' : undefined}
        onPress={isSafe ? () => Linking.openURL(href) : undefined}
      >
        {children}
      </Text>
    );
  }
  override image(_: string, alt?: string) {
    return (
      <Text key={this.getKey()} style={this.plain}>
        {alt}
      </Text>
    );
  }
  /**
   * A picture that is a link goes through link(), so its address meets the same test. The address
   * is shown when alt is missing, but an empty alt stays empty.
   */
  override linkImage(href: string, _: string, alt?: string) {
    return this.link(alt ?? href, href);
  }
  override html() {
    return null;
  }
}

/** A text with headings, lists, tables and code. */
export default function AssistantMarkDownComponent({ text }: { text: string }) {
  const colors = getThemeColors();
  const ground = { backgroundColor: colors.secondaryContent, borderColor: colors.borderContent };
  const plain = { fontFamily: FontFamily.regular, fontSize: 16, lineHeight: 23, color: colors.primaryText };
  const box = { ...ground, borderWidth: 1, borderRadius: 8, padding: 12 };
  // The renderer is made anew in each render, so its plain style agrees with the colours read just
  // above.
  const content = useMarkdown(text, {
    colorScheme: colors.logoType === 'dark' ? 'dark' : 'light',
    renderer: new SafeRenderer(plain),
    theme: {
      colors: {
        code: colors.secondaryContent,
        link: colors.secondaryAccent,
        text: colors.primaryText,
        border: colors.borderContent,
      },
    },
    styles: {
      text: plain,
      li: plain,
      link: { ...plain, color: colors.secondaryAccent, fontStyle: 'normal', textDecorationLine: 'underline' },
      list: { marginBottom: 12 },
      strong: { ...plain, fontFamily: FontFamily.bold },
      h1: { ...plain, fontFamily: FontFamily.bold, fontSize: 20, lineHeight: 28 },
      h2: { ...plain, fontFamily: FontFamily.bold, fontSize: 18, lineHeight: 26 },
      h3: { ...plain, fontFamily: FontFamily.bold, fontSize: 17, lineHeight: 24 },
      codespan: { ...plain, ...ground, fontStyle: 'normal' },
      code: box,
      blockquote: { ...box, borderLeftWidth: 4 },
      table: { ...ground, borderWidth: 1 },
    },
  });
  return <View>{content}</View>;
}
