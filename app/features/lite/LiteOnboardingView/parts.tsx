/*
 * Supplies the shared styles and the small building blocks that the onboarding steps are put
 * together from. The components hold no state: they draw what they are given, and Choice alone
 * reacts to a press, by calling its onPress. Colours, fonts and the card radius come from
 * LitePalette, apart from sizes and spacing, which are set here.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { LitePalette } from '@/ui/base/LitePalette';
import { Touchable } from '@/ui/controls/Touchable';
import { Icon } from '@/ui/parts/Icon';

// What the steps are made of.

const center = { alignItems: 'center', justifyContent: 'center' } as const;
/**
 * Spread into fact, choice and card, so a change here reaches all three.
 */
const card = {
  borderWidth: 1,
  borderColor: LitePalette.cardBorder,
  borderRadius: LitePalette.radiusCard,
  backgroundColor: LitePalette.card,
} as const;

/**
 * In mark, the radius of 48 is half of the 96 by 96 box, which makes it a circle. The flex: 1 in
 * line and texts gives the text the width left beside the icon, so long text wraps instead of
 * pushing the icon out.
 */
export const styles = StyleSheet.create({
  head: { gap: 4 },
  title: { fontFamily: LitePalette.fontBold, fontSize: 24, lineHeight: 30, color: LitePalette.title },
  text: { fontFamily: LitePalette.fontRegular, fontSize: 16, lineHeight: 22, color: LitePalette.muted },
  strong: { fontFamily: LitePalette.fontBold, fontSize: 17, color: LitePalette.ink },
  small: { fontFamily: LitePalette.fontRegular, fontSize: 15, lineHeight: 20, color: LitePalette.muted },
  problem: { color: LitePalette.destructive },
  label: { fontFamily: LitePalette.fontMedium, fontSize: 14, color: LitePalette.label },
  line: { flex: 1, fontFamily: LitePalette.fontMedium, fontSize: 16, color: LitePalette.ink },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  pair: { flexDirection: 'row', gap: 12 },
  ticks: { gap: 14, paddingTop: 4 },
  seal: { ...center, flexDirection: 'row', gap: 10, paddingVertical: 8 },
  seal_text: { fontFamily: LitePalette.fontBlack, fontSize: 22, color: LitePalette.brand },
  fact: { ...card, flex: 1, gap: 2, padding: 14 },
  choice: { ...card, flexDirection: 'row', alignItems: 'center', gap: 12, padding: 16 },
  chosen: { borderColor: LitePalette.blue, backgroundColor: LitePalette.selected },
  texts: { flex: 1, gap: 2 },
  card: { ...card, gap: 12, padding: 14 },
  centred: { ...center, gap: 12 },
  centred_text: { textAlign: 'center' },
  mark: { ...center, width: 96, height: 96, backgroundColor: LitePalette.positive, borderRadius: 48 },
  link: { ...center, minHeight: 44, flexDirection: 'row', gap: 8, paddingHorizontal: 16 },
  link_text: { fontFamily: LitePalette.fontBold, fontSize: 16, color: LitePalette.secondaryText },
});

export const Title = ({ title, text }: { title: string; text: string }) => (
  <View style={styles.head}>
    <Text style={styles.title} accessibilityRole="header">
      {title}
    </Text>
    <Text style={styles.text}>{text}</Text>
  </View>
);

/**
 * The label repeats the visible word, so the two have to be changed together.
 */
export const Seal = () => (
  <View style={styles.seal} role="img" aria-label="VERI*FACTU">
    <Icon name="shield-check" size={36} color={LitePalette.positive} />
    <Text style={styles.seal_text}>VERI*FACTU</Text>
  </View>
);

/**
 * Each line is its own React key, so two equal lines in one list would clash.
 */
export const Ticks = ({ lines }: { lines: string[] }) => (
  <View style={styles.ticks}>
    {lines.map(line => (
      <View key={line} style={styles.row}>
        <Icon name="check" size={22} color={LitePalette.positive} />
        <Text style={styles.line}>{line}</Text>
      </View>
    ))}
  </View>
);

/** Something that is known already, and cannot be changed here. */
export const Fact = ({
  label,
  value,
  text,
  lines = 2,
}: {
  label: string;
  /**
   * An empty string is shown as a dash, so the card keeps its line.
   */
  value: string;
  text?: string;
  /**
   * Limits the value only, not the label or the text below; a longer value is cut off.
   */
  lines?: number;
}) => (
  <View style={styles.fact}>
    <Text style={styles.label}>{label}</Text>
    <Text style={styles.strong} numberOfLines={lines}>
      {value || '—'}
    </Text>
    {text && <Text style={styles.small}>{text}</Text>}
  </View>
);

interface ChoiceProps {
  title: string;
  text: string;
  /** What is still wrong with it. */
  problem?: string;
  /** What stands at the right edge. */
  sign: ReactNode;
  /** Of several, one is chosen. */
  isChosen?: boolean;
  /**
   * Also called when the card is already chosen, as Choice does not filter presses.
   */
  onPress: () => void;
  testID: string;
}

/**
 * Leaving isChosen out differs from passing false: undefined makes the card a plain button with no
 * checked state, while false makes it an unchecked radio. The chosen style comes second in the
 * array, so it overrides the border colour and background but keeps the border width, and the card
 * does not change size when picked.
 */
export const Choice = ({ title, text, problem, sign, isChosen, onPress, testID }: ChoiceProps) => (
  <Touchable
    style={[styles.choice, isChosen && styles.chosen]}
    role={isChosen === undefined ? 'button' : 'radio'}
    aria-checked={isChosen}
    onPress={onPress}
    testID={testID}
  >
    <View style={styles.texts}>
      <Text style={styles.strong}>{title}</Text>
      <Text style={styles.small}>{text}</Text>
      {problem && <Text style={[styles.small, styles.problem]}>{problem}</Text>}
    </View>
    {sign}
  </Touchable>
);
