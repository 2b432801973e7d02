import type { Texts } from '@/foundation/texts/Texts';

/** Where an appointment takes place: asked of the professional herself, or by her customers. */
export const businessWhere = {
  business_where_self: { es: '¿Dónde?', en: 'Where?', zh: '在哪里？', ca: 'On?' },
  business_where: { es: '¿Dónde lo quieres?', en: 'Where do you want it?', zh: '您希望在哪里？', ca: 'On ho vols?' },
  business_where_self_local: { es: 'En el local', en: 'At our place', zh: '到店', ca: 'Al local' },
  business_where_local: { es: 'En su local', en: 'At their place', zh: '到店', ca: 'Al seu local' },
  business_where_self_local_text: {
    es: 'El cliente viene',
    en: 'The customer comes to us',
    zh: '顾客到店',
    ca: 'El client ve',
  },
  business_where_local_text: { es: 'Vas tú', en: 'You go there', zh: '您前往店铺', ca: 'Hi vas tu' },
  business_where_self_onsite: {
    es: 'A domicilio',
    en: "At the customer's",
    zh: '上门',
    ca: 'A domicili',
  },
  business_where_onsite: { es: 'En tu casa', en: 'At your place', zh: '上门服务', ca: 'A casa teva' },
  business_where_self_onsite_text: {
    es: 'Vamos a su dirección',
    en: 'We go to the address',
    zh: '我们前往顾客地址',
    ca: 'Anem a la seva adreça',
  },
  business_where_onsite_text: { es: 'Vienen a ti', en: 'They come to you', zh: '专业人员上门', ca: 'Venen a tu' },
  business_where_self_choose: { es: '¿Quién atiende?', en: 'Who does it?', zh: '由谁服务？', ca: 'Qui atén?' },
  business_where_self_me: { es: 'Yo', en: 'Me', zh: '我', ca: 'Jo' },
  business_where_self_others: { es: 'Equipo', en: 'The team', zh: '团队成员', ca: 'Equip' },
  business_where_self_error: {
    es: 'Elige primero quién atiende',
    en: 'Choose first who does it',
    zh: '请先选择服务人员',
    ca: 'Tria primer qui atén',
  },
  business_where_failed: {
    es: 'No hemos podido cargar el equipo',
    en: 'The team could not be loaded',
    zh: '无法加载团队成员',
    ca: "No hem pogut carregar l'equip",
  },
} satisfies Texts;
