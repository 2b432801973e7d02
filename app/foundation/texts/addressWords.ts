import type { Texts } from './Texts';

/** How people write down where somebody lives. */
export const addressWords = {
  address_select: { es: 'Elegir dirección', en: 'Choose an address', zh: '选择地址', ca: 'Tria una adreça' },
  address_empty: { es: 'Aún no hay direcciones', en: 'No address yet', zh: '暂无地址', ca: 'Encara no hi ha adreces' },
  address_add: { es: 'Añadir dirección', en: 'Add an address', zh: '添加地址', ca: 'Afegeix una adreça' },
  address_edit: { es: 'Editar dirección', en: 'Edit address', zh: '编辑地址', ca: "Edita l'adreça" },
  address_street: { es: 'Calle y número', en: 'Street and number', zh: '街道和门牌号', ca: 'Carrer i número' },
  address_flat: { es: 'Piso o apartamento', en: 'Floor, flat', zh: '楼层、房号', ca: 'Pis, porta' },
  address_zip: { es: 'Código postal', en: 'ZIP code', zh: '邮编', ca: 'Codi postal' },
  address_city: { es: 'Ciudad', en: 'City', zh: '城市', ca: 'Població' },
  address_country: { es: 'País', en: 'Country', zh: '国家', ca: 'País' },
  address_province: { es: 'Provincia', en: 'Province', zh: '省', ca: 'Província' },
  address_map_location: { es: 'Aquí está', en: 'Here it is', zh: '位置', ca: 'És aquí' },
  address_map_hint: {
    es: 'Toca el mapa para mover la marca',
    en: 'Tap the map to move the mark',
    zh: '点按地图可移动标记',
    ca: 'Toca el mapa per moure la marca',
  },
  address_map_unknown: {
    es: 'No encontramos esta dirección. Toca el mapa donde está, o sigue sin marca.',
    en: 'We cannot find this address. Tap the map where it is, or go on without a mark.',
    zh: '找不到此地址。请在地图上点按其位置，或直接继续。',
    ca: 'No trobem aquesta adreça. Toca el mapa on és, o continua sense marca.',
  },
  address_search: {
    es: 'Calle, lugar o negocio',
    en: 'Street, place or business',
    zh: '街道、地点或店铺',
    ca: 'Carrer, lloc o negoci',
  },
  address_search_start: { es: 'Escribe una dirección', en: 'Type an address', zh: '输入地址', ca: 'Escriu una adreça' },
  address_search_start_text: {
    es: 'La calle y el número bastan casi siempre.',
    en: 'Street and number are mostly enough.',
    zh: '通常填写街道和门牌号即可。',
    ca: 'El carrer i el número gairebé sempre basten.',
  },
  address_search_none: {
    es: 'Nada con ese texto',
    en: 'Nothing with that text',
    zh: '没有匹配结果',
    ca: 'Res amb aquest text',
  },
  address_search_none_text: {
    es: 'Cierra la búsqueda y escribe la dirección a mano.',
    en: 'Close the search and write the address by hand.',
    zh: '请关闭搜索并手动填写地址。',
    ca: "Tanca la cerca i escriu l'adreça a mà.",
  },
  address_confirm: {
    es: 'Usar esta dirección',
    en: 'Use this address',
    zh: '使用此地址',
    ca: 'Fes servir aquesta adreça',
  },
  address_state: { es: 'Provincia', en: 'State', zh: '省/州', ca: 'Província' },
  /** In Spain, whoever deducts the tax of an invoice needs her address on it. */
  address_missing: {
    es: 'Falta su dirección para la factura con NIF',
    en: 'An invoice with a tax number needs an address',
    zh: '带税号的发票还需填写地址',
    ca: 'Falta la seva adreça per a la factura amb NIF',
  },
} satisfies Texts;
