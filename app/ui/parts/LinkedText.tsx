import { type StyleProp, Text, type TextStyle } from 'react-native';

export interface TextLink {
  /** As it stands in the text. */
  title: string;
  url: string;
}

interface LinkedTextProps {
  text: string;
  links: TextLink[];
  onPressLink: (link: TextLink) => void;
  style?: StyleProp<TextStyle>;
}

/** A sentence in which the titles of the links can be pressed. */
export function LinkedText({ text, links, onPressLink, style }: LinkedTextProps) {
  const places = links
    .map(link => ({ link, at: text.indexOf(link.title) }))
    .filter(({ at }) => at >= 0)
    .sort((one, other) => one.at - other.at);
  let end = 0;
  return (
    <Text style={style}>
      {places.map(({ link, at }) => {
        const before = text.slice(end, at);
        end = at + link.title.length;
        return (
          <Text key={link.url}>
            {before}
            <Text style={{ textDecorationLine: 'underline' }} role="link" onPress={() => onPressLink(link)}>
              {link.title}
            </Text>
          </Text>
        );
      })}
      {text.slice(end)}
    </Text>
  );
}
