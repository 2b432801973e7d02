/*
 * Puts its children in one row that scrolls sideways without an indicator.
 */
import type { ReactNode } from 'react';
import { ScrollView } from 'react-native';

/**
 * The padding is on the content, so it scrolls along with the cards.
 */
const content = { gap: 12, paddingHorizontal: 24, paddingBottom: 8 };

/** Cards side by side, which scroll. */
export const Strip = ({ children }: { children: ReactNode }) => (
  <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={content}>
    {children}
  </ScrollView>
);
