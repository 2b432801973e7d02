import { Asset } from 'expo-asset';
import { fontFiles } from './fonts';

/** A face that the device has, so that the page can be read before the real one is here. */
const standIns =
  "local('Roboto'), local('Arial'), local('Helvetica Neue'), local('Liberation Sans'), local('DejaVu Sans')";

/** The browser fetches a face when a text first needs it. */
const faces = Object.entries(fontFiles).map(
  ([family, file]) =>
    `@font-face { font-family: '${family}'; src: ${standIns}; }
     @font-face { font-family: '${family}'; src: url('${Asset.fromModule(file).uri}'); font-display: swap; }`,
);

const interaction = `
  [data-touchable] { transition: opacity 120ms ease-out, filter 120ms ease-out; }
  @media (hover: hover) { [data-touchable]:hover { filter: brightness(0.95); } }
  :focus-visible { outline: 2px solid #0078d4; outline-offset: 2px; }
`;

/** Adds to the page what styles of single elements cannot say. */
export const prepareLooks = () => {
  const sheet = document.createElement('style');
  sheet.textContent = [...faces, interaction].join('\n');
  document.head.append(sheet);
};
