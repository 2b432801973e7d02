import type { Texts } from '@/foundation/texts/Texts';

/** What a business says of itself, once it has opened. */
export const businessProfile = {
  business_profile: { es: 'El negocio', en: 'The business', zh: '店铺资料', ca: 'El negoci' },
  business_profile_subtitle: {
    es: 'Nombre, foto, teléfonos y dirección',
    en: 'Name, picture, phones and address',
    zh: '名称、图片、电话和地址',
    ca: 'Nom, foto, telèfons i adreça',
  },
  business_profile_words: {
    es: 'logotipo web nif categoría actividad',
    en: 'logo website tax number trade category',
    zh: '标志 网站 税号 类别',
    ca: 'logotip web nif categoria activitat',
  },
  business_header_basic: { es: 'Datos', en: 'Details', zh: '基本信息', ca: 'Dades' },
  business_header_category: { es: 'Actividad', en: 'Trade', zh: '行业', ca: 'Activitat' },
  business_header_address: { es: 'Dirección', en: 'Address', zh: '地址', ca: 'Adreça' },
  business_service_phone: {
    es: 'Teléfono para clientes',
    en: 'Phone for customers',
    zh: '客服电话',
    ca: 'Telèfon per a clients',
  },
} satisfies Texts;
