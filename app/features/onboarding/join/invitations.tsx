/*
 * Picks out the memberships still waiting for an answer, turns them into rows and sends the
 * person's answer to the server. The rows leave joining and opening to the callbacks they are
 * given, while answerInvitation does the work of an answer and brings the session up to date.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { TeamApi } from '@/api/team';
import { getBusinessUserStatusAttributes } from '@/foundation/captions/teamAttributes';
import { home } from '@/foundation/texts/home';
import { textsOf } from '@/foundation/texts/Localization';
import type { User } from '@/models/accounts/User';
import { type BusinessUser, BusinessUserStatus } from '@/models/team/BusinessUser';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import PillButton from '@/ui/controls/PillButton';
import PersonRow from '@/ui/lists/PersonRow';

const texts = textsOf(home);
const { ACTIVE, INVITED, REQUESTED } = BusinessUserStatus;

interface Answers {
  /** She works there from now on. */
  join(invitation: BusinessUser): void;
  /** Shows how it stands, and the other ways to answer. */
  open(membership: BusinessUser): void;
}

/**
 * No user and no memberships both give an empty list. Active and declined ones are left out.
 */
export const waitingMemberships = (user: User | null) =>
  (user?.businessUsers ?? []).filter(({ status }) => status === INVITED || status === REQUESTED);

/** Businesses that have invited the person, or that she has asked to join. */
export const invitationRows = (user: User | null, { join, open }: Answers) =>
  waitingMemberships(user).flatMap(member => {
    // flatMap lets a membership without a business vanish by returning an empty array; a row
    // returned bare is added as it is.
    const { business, status } = member;
    if (!business) return [];
    return new PersonRow({
      id: `membership ${member.id}`,
      name: business.name ?? '',
      text: status === REQUESTED ? texts.home_crew_asked : getBusinessUserStatusAttributes(status).text,
      picture: business.getImage(),
      initials: business.getInitials(),
      onPress: () => open(member),
      children: status === INVITED && (
        <PillButton
          title={texts.home_join_accept}
          label={business.name ?? ''}
          onPress={() => join(member)}
          testID={`home-invitation-accept-${business.name}`}
        />
      ),
      testID: `home-invitation-${business.name}`,
    });
  });

/** Her answer to an invitation. Whoever accepts works there at once. */
export async function answerInvitation({ businessId }: BusinessUser, status: BusinessUserStatus) {
  // Each step waits for the one before, and a failure stops the rest and reaches the caller. The
  // reload must follow the decision to bring its result; the session is begun anew only for
  // ACTIVE, since declining gives her no new place to work.
  await ConnectionManager.getInstance(TeamApi).businessUserInviteDecision(businessId, status);
  await ApplicationManager.getInstance().loadUser();
  if (status === ACTIVE) await ApplicationManager.getInstance().initializeSession();
}
