import { type ReactNode, useState } from 'react';
import { Image, type ImageProps, StyleSheet } from 'react-native';
import { useMissing } from './missingPictures';

interface RemoteImageProps {
  address: string | null;
  resizeMode?: ImageProps['resizeMode'];
  style?: ImageProps['style'];
  /** Shown until the picture is here, and while it is missing. */
  children?: ReactNode;
}

/** Fills its parent with a picture of the network. */
export const RemoteImage = ({ address, resizeMode = 'cover', style, children }: RemoteImageProps) => {
  const [shown, setShown] = useState<string | null>(null);
  const [isMissing, miss] = useMissing(address);
  return (
    <>
      {(!address || shown !== address) && children}
      {address && !isMissing && (
        <Image
          source={{ uri: address }}
          style={[StyleSheet.absoluteFill, style]}
          resizeMode={resizeMode}
          onLoad={() => setShown(address)}
          onError={miss}
          aria-hidden
        />
      )}
    </>
  );
};
