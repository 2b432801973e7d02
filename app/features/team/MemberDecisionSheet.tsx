/*
 * Shows one person of the team in a bottom sheet and asks for a decision about them. The record
 * given to the sheet supplies the label, the picture, the status and the date of joining, and its
 * status also settles which buttons appear. A press hands ACTIVE or DECLINED to the inherited
 * answer method; nothing is saved here, so acting on the decision is left to whoever opened the
 * sheet.
 */
import { Text, View } from 'react-native';
import { getBusinessUserStatusAttributes } from '@/foundation/captions/teamAttributes';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { team } from '@/foundation/texts/team';
import { type BusinessUser, BusinessUserStatus } from '@/models/team/BusinessUser';
import { AnswerSheet } from '@/ui/archetypes/AnswerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import AvatarComponent from '@/ui/parts/AvatarComponent';

const texts = textsOf(team);
const { ACTIVE, DECLINED, INVITED } = BusinessUserStatus;
/**
 * INVITED is left out because it is a status a member can have but not one that this sheet can
 * answer with.
 */
type Decision = typeof ACTIVE | typeof DECLINED;

const styles = (colors: Palette) => ({
  content: { alignItems: 'center', paddingHorizontal: 24, paddingBottom: 16 },
  picture: { borderWidth: 1, borderColor: colors.borderContent },
  name: { marginTop: 16, fontFamily: FontFamily.special_bold, fontSize: 20, color: colors.primaryText },
  status: { marginTop: 4, fontFamily: FontFamily.regular, fontSize: 18, color: colors.primaryText },
  since: { marginTop: 4, fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  button: { alignSelf: 'stretch', marginTop: 12 },
});

/** Whether somebody who does not work here yet, or no longer, is to do so. */
class MemberDecisionSheet extends AnswerSheet<object, BusinessUser, Decision> {
  /**
   * The user may be absent from the record, hence the optional access here and in the content; the
   * label is then undefined.
   */
  protected override look({ user }: BusinessUser) {
    return { snapPoints: [440], label: user?.getFullName(), testID: 'member-decision' };
  }

  /**
   * Somebody with an open invitation gets one button, which withdraws it, since approving is not
   * offered before they have replied. With another status there are two, approve and decline.
   * Withdrawing and declining both answer DECLINED and share one testID, so a caller that must
   * tell them apart has to look at the status the record had before.
   */
  protected override content({ user, status }: BusinessUser) {
    const isInvited = status === INVITED;
    return (
      <View style={this.styles.content}>
        <AvatarComponent
          size={140}
          source={user?.getImage()}
          initials={user?.getInitials()}
          style={this.styles.picture}
        />
        <Text style={this.styles.name} accessibilityRole="header">
          {user?.getFullName()}
        </Text>
        <Text style={this.styles.status}>{getBusinessUserStatusAttributes(status).text}</Text>
        {!!user?.createdAt && <Text style={this.styles.since}>{user.getJoinedDate()}</Text>}
        {!isInvited && (
          <ButtonComponent
            title={texts.team_approve}
            buttonStyle={this.theme.background_positive}
            onPress={() => this.answer(ACTIVE)}
            style={this.styles.button}
            testID="member-decision-approve"
          />
        )}
        <ButtonComponent
          title={isInvited ? texts.team_withdraw : texts.team_decline}
          buttonStyle={this.theme.background_destructive}
          onPress={() => this.answer(DECLINED)}
          style={this.styles.button}
          testID="member-decision-decline"
        />
      </View>
    );
  }
}

export default withAppearance(MemberDecisionSheet, styles);
