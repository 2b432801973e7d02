import React from 'react';
import type { Business } from '@/models/business/Business';
import type { BusinessUser } from '@/models/team/BusinessUser';
import { replace } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import { tellOfRequest } from './answers';
import BusinessJoinComponent from './BusinessJoinComponent';

/** A newcomer asks to join a business, and waits for it. Until she is accepted she works for nobody. */
export default class BusinessJoinView extends React.Component<ScreenProps> {
  handleOnCompletion = async (business: Business, member: BusinessUser) => {
    await tellOfRequest(member);
    const businessUserSerialized = member.copyWith({ business }).getSerialized();
    replace(this.props.navigation, Screens.BUSINESS_JOIN_WAITING, { businessUserSerialized });
  };

  override render() {
    return <BusinessJoinComponent navigation={this.props.navigation} onCompletion={this.handleOnCompletion} />;
  }
}
