import { ScrollView, View } from 'react-native';
import type { PaymentMethod } from '@/models/payments/PaymentMethod';
import StoredCardComponent from './StoredCardComponent';

interface StoredCardsProps {
  cards: readonly PaymentMethod[];
  /** What a press would charge. */
  amount?: string;
  onPress?: (card: PaymentMethod) => void;
  testID: string;
}

/** So that the next one shows that there are more. */
const WIDTH = 216;

/** Cards side by side, as they come out of a wallet. */
export const StoredCards = ({ cards, amount, onPress, testID }: StoredCardsProps) => (
  <View>
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      contentContainerStyle={{ gap: 12, paddingHorizontal: 24 }}
    >
      {cards.map(card => (
        <StoredCardComponent
          key={card.id}
          card={card}
          amount={amount}
          onPress={onPress}
          style={{ width: WIDTH }}
          testID={testID}
        />
      ))}
    </ScrollView>
  </View>
);
