/*
 * Draws one pressable option of the panel and tells assistive technology its state by role: radios
 * and switches are checked, tabs selected, buttons neither. The test id comes from the title
 * alone, so "Card terminal" gives `simulator-card-terminal` whatever `state` says.
 */
import { Pressable, Text } from 'react-native';
import { styles } from './styles';

interface Props {
  role: 'radio' | 'switch' | 'tab' | 'button';
  title: string;
  /** Said after the title. */
  state?: string;
  isChosen?: boolean;
  onPress(): void;
}

export const Choice = ({ role, title, state, isChosen, onPress }: Props) => (
  <Pressable
    role={role}
    aria-checked={role === 'radio' || role === 'switch' ? isChosen : undefined}
    aria-selected={role === 'tab' ? isChosen : undefined}
    testID={`simulator-${title.toLowerCase().replaceAll(' ', '-')}`}
    style={[styles.choice, isChosen && styles.chosen]}
    onPress={onPress}
  >
    <Text style={[styles.text, isChosen && styles.chosenText]}>{state ? `${title}: ${state}` : title}</Text>
  </Pressable>
);
