import { StyleSheet, Text, View } from 'react-native';
import { texts } from '@/foundation/texts/Localization';
import { LitePalette } from '@/ui/base/LitePalette';
import { Touchable } from '@/ui/controls/Touchable';
import { Icon } from '@/ui/parts/Icon';

const rows = ['123', '456', '789', 'C0⌫'];

const styles = StyleSheet.create({
  keys: { flex: 1, justifyContent: 'flex-end', gap: 8 },
  row: { flex: 1, maxHeight: 80, flexDirection: 'row', gap: 8 },
  key: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: LitePalette.secondary,
    borderRadius: LitePalette.radiusButton,
  },
  key_mixed: { backgroundColor: LitePalette.iconTile },
  key_quiet: { backgroundColor: LitePalette.background },
  text: { fontFamily: LitePalette.fontBold, fontSize: 28, color: LitePalette.brand },
  quiet_text: { fontSize: 24, color: LitePalette.muted },
});

interface LiteKeypadProps {
  /** "mixed" where a part is typed, and something else pays the rest. */
  variant: 'cash' | 'mixed';
  onDigit: (digit: number) => void;
  onClear: () => void;
  onDelete: () => void;
}

/** The keys are as large as the screen allows, down where the thumb is. */
export const LiteKeypad = ({ variant, onDigit, onClear, onDelete }: LiteKeypadProps) => {
  const press = (key: string) => (key === 'C' ? onClear() : key === '⌫' ? onDelete() : onDigit(Number(key)));
  return (
    <View style={styles.keys}>
      {rows.map(row => (
        <View key={row} style={styles.row}>
          {[...row].map(key => (
            <Touchable
              key={key}
              style={[styles.key, variant === 'mixed' && styles.key_mixed, !/\d/.test(key) && styles.key_quiet]}
              activeOpacity={0.7}
              onPress={() => press(key)}
              accessibilityLabel={key === '⌫' ? texts.word_delete : key}
              testID="lite-keypad-control-1"
            >
              {key === '⌫' ? (
                <Icon name="backspace-outline" size={28} color={LitePalette.muted} />
              ) : (
                <Text style={[styles.text, key === 'C' && styles.quiet_text]}>{key}</Text>
              )}
            </Touchable>
          ))}
        </View>
      ))}
    </View>
  );
};
