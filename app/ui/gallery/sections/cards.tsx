import { useRef } from 'react';
import { View } from 'react-native';
import { themeColors } from '@/foundation/palette';
import { isLiteFocus } from '@/ui/base/LitePalette';
import LinkButtonComponent from '@/ui/controls/LinkButtonComponent';
import OptionCardComponent from '@/ui/controls/OptionCardComponent';
import AvatarComponent from '@/ui/parts/AvatarComponent';
import { createSuccessAnimation } from '@/ui/parts/animations/success';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';
import LottieComponent from '@/ui/parts/LottieComponent';
import ResourceImageComponent from '@/ui/parts/ResourceImageComponent';
import Specimen from '../Specimen';

const nothing = () => {};
const line = { flexDirection: 'row', alignItems: 'center', gap: 16 } as const;
const picture = `data:image/svg+xml,${encodeURIComponent(
  '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 80 80"><rect width="80" height="80" fill="#c98b5a"/><circle cx="40" cy="40" r="24" fill="#fff5e8"/><circle cx="40" cy="40" r="17" fill="#5b3720"/></svg>',
)}`;

const Success = () => {
  const animation = useRef<LottieComponent>(null);
  const source = useRef(createSuccessAnimation(themeColors.positive)).current;
  return (
    <View style={line}>
      <LottieComponent ref={animation} source={source} autoPlay style={{ width: 96, height: 96 }} />
      <LinkButtonComponent title="Play again" onPress={() => animation.current?.play()} lite={isLiteFocus()} />
    </View>
  );
};

export const cards = () => {
  const lite = isLiteFocus();
  return (
    <>
      <Specimen name="InfoCardComponent">
        <InfoCardComponent
          icon="receipt-text-outline"
          title="No orders today"
          subtitle="Everything you sell appears here as soon as it is paid."
          buttonTitle="Start a sale"
          onPress={nothing}
          secondaryButtonTitle="See yesterday"
          onSecondaryPress={nothing}
          lite={lite}
        />
      </Specimen>
      <Specimen name="OptionCardComponent">
        <View style={{ gap: 12 }}>
          <OptionCardComponent
            icon="storefront-outline"
            title="At the shop"
            subtitle="The customer comes"
            onPress={nothing}
          />
          <OptionCardComponent
            icon="map-marker-outline"
            title="On site"
            subtitle="You go to the customer's address and the time of the way there is kept free"
            onPress={nothing}
          />
        </View>
      </Specimen>
      <Specimen name="AvatarComponent: a picture, initials, neither">
        <View style={line}>
          <AvatarComponent size={56} source={picture} initials="MS" />
          <AvatarComponent size={56} initials="MS" />
          <AvatarComponent size={35} initials="JL" />
          <AvatarComponent size={56} placeholderIcon="storefront-outline" />
        </View>
      </Specimen>
      <Specimen name="ResourceImageComponent: a picture, none, loading, editable">
        <View style={[line, { flexWrap: 'wrap' }]}>
          <ResourceImageComponent source={{ uri: picture }} style={{ width: 80, height: 80 }} />
          <ResourceImageComponent style={{ width: 80, height: 80 }} />
          <ResourceImageComponent source={picture} loading style={{ width: 80, height: 80 }} />
          <ResourceImageComponent source={picture} edit onPress={nothing} style={{ width: 80, height: 80 }} />
        </View>
      </Specimen>
      <Specimen name="LottieComponent">
        <Success />
      </Specimen>
    </>
  );
};
