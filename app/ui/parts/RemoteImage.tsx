import { type ReactNode, useState } from 'react';
import { Image, type ImageProps, StyleSheet } from 'react-native';

interface RemoteImageProps {
  address: string | null;
  resizeMode?: ImageProps['resizeMode'];
  style?: ImageProps['style'];
  /** Shown until the picture is here, and when it never comes. */
  children?: ReactNode;
}

/** Fills its parent with a picture of the network. */
export const RemoteImage = ({ address, resizeMode = 'cover', style, children }: RemoteImageProps) => {
  const [shown, setShown] = useState<string | null>(null);
  return (
    <>
      {(!address || shown !== address) && children}
      {address && (
        <Image
          source={{ uri: address }}
          style={[StyleSheet.absoluteFill, style]}
          resizeMode={resizeMode}
          onLoad={() => setShown(address)}
          aria-hidden
        />
      )}
    </>
  );
};
