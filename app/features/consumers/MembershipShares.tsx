import { textsOf } from '@/foundation/texts/Localization';
import { sharing } from '@/foundation/texts/sharing';
import type { SubscriptionShare } from '@/models/subscriptions/SubscriptionShare';
import PersonRow from '@/ui/lists/PersonRow';
import Section from '@/ui/parts/Section';

const texts = textsOf(sharing);

interface SharesProps {
  shares: readonly SubscriptionShare[];
  onPress: (share: SubscriptionShare) => void;
}

/** With whom a member shares; of somebody who has not come in yet, the code that she is to be told. */
export function MembershipShares({ shares, onPress }: SharesProps) {
  if (!shares.length) return null;
  return (
    <Section title={texts.sharing_with}>
      {shares.map(share => (
        <PersonRow
          key={share.id}
          name={share.user?.getFullName() ?? share.code ?? ''}
          text={share.user ? undefined : texts.sharing_hint}
          initials={share.user?.getInitials()}
          placeholderIcon="account-clock-outline"
          onPress={() => onPress(share)}
          testID="membership-shared"
        />
      ))}
    </Section>
  );
}
