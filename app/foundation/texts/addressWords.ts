import type { Texts } from './Texts';

/** How people write down where somebody lives. */
export const addressWords = {
  address_select: { es: 'Elegir dirección', en: 'Choose an address', zh: '选择地址', ca: 'Tria una adreça' },
  address_empty: { es: 'Aún no hay direcciones', en: 'No address yet', zh: '暂无地址', ca: 'Encara no hi ha adreces' },
  address_add: { es: 'Añadir dirección', en: 'Add an address', zh: '添加地址', ca: 'Afegeix una adreça' },
  address_edit: { es: 'Editar dirección', en: 'Edit address', zh: '编辑地址', ca: "Edita l'adreça" },
  address_street: { es: 'Calle y número', en: 'Street and number', zh: '街道和门牌号', ca: 'Carrer i número' },
  address_flat: { es: 'Piso, puerta', en: 'Floor, flat', zh: '楼层、房号', ca: 'Pis, porta' },
  address_zip: { es: 'Código postal', en: 'ZIP code', zh: '邮编', ca: 'Codi postal' },
  address_city: { es: 'Población', en: 'City', zh: '城市', ca: 'Població' },
  address_state: { es: 'Provincia', en: 'State', zh: '省/州', ca: 'Província' },
} satisfies Texts;
