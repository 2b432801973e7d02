import { ScrollView, View } from 'react-native';
import type { PaymentMethod } from '@/models/payments/PaymentMethod';
import StoredCardComponent from './StoredCardComponent';

interface StoredCardsProps {
  cards: readonly PaymentMethod[];
  /** What a press would charge. */
  amount?: string;
  onPress?: (card: PaymentMethod) => void;
  /** Among tiles, two of which stand beside each other. Elsewhere they begin with the texts of the page. */
  small?: boolean;
  testID: string;
}

/** So that the next one shows that there are more. */
const WIDTH = 216;
const SMALL_WIDTH = 168;

/** Cards side by side, as they come out of a wallet. */
export const StoredCards = ({ cards, amount, onPress, small, testID }: StoredCardsProps) => (
  <View>
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      contentContainerStyle={small ? { gap: 10 } : { gap: 12, paddingHorizontal: 24 }}
    >
      {cards.map(card => (
        <StoredCardComponent
          key={card.id}
          card={card}
          amount={amount}
          onPress={onPress}
          style={small ? { width: SMALL_WIDTH, padding: 12 } : { width: WIDTH }}
          testID={testID}
        />
      ))}
    </ScrollView>
  </View>
);
