import type { ReactNode } from 'react';
import { ScrollView } from 'react-native';

const content = { gap: 12, paddingHorizontal: 24, paddingBottom: 8 };

/** Cards side by side, which scroll. */
export const Strip = ({ children, testID }: { children: ReactNode; testID?: string }) => (
  <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={content} testID={testID}>
    {children}
  </ScrollView>
);
