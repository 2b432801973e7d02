import React from 'react';
import type { Business } from '@/models/business/Business';
import type { BusinessUser } from '@/models/team/BusinessUser';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import { tellOfRequest } from './answers';
import BusinessJoinComponent from './BusinessJoinComponent';

/** Somebody who knows the application already asks to join a business, and goes on with what she did. */
export default class BusinessJoinExpressView extends React.Component<ScreenProps> {
  handleOnCompletion = async (_: Business, member: BusinessUser) => {
    await tellOfRequest(member);
    this.props.navigation.goBack();
  };

  override render() {
    return <BusinessJoinComponent navigation={this.props.navigation} onCompletion={this.handleOnCompletion} />;
  }
}
