import type { Texts } from './Texts';

/** What businesses do, by the codes of the wall of trades. The cloud takes the names of its records from here, too. */
export const tradeNames = {
  trade_name_cafe: { es: 'Cafetería', en: 'Café', zh: '咖啡馆', ca: 'Cafeteria' },
  trade_name_barber: { es: 'Barbería', en: 'Barber’s shop', zh: '男士理发店', ca: 'Barberia' },
  trade_name_wash: { es: 'Lavado de coches', en: 'Car wash', zh: '洗车店', ca: 'Rentat de cotxes' },
  trade_name_restaurant: { es: 'Restaurante', en: 'Restaurant', zh: '餐厅', ca: 'Restaurant' },
  trade_name_hair: { es: 'Peluquería', en: 'Hair salon', zh: '美发店', ca: 'Perruqueria' },
  trade_name_bakery: { es: 'Panadería', en: 'Bakery', zh: '面包店', ca: 'Forn de pa' },
  trade_name_nails: { es: 'Salón de uñas', en: 'Nail studio', zh: '美甲店', ca: "Saló d'ungles" },
  trade_name_flowers: { es: 'Floristería', en: 'Flower shop', zh: '花店', ca: 'Floristeria' },
  trade_name_bar: { es: 'Bar', en: 'Bar', zh: '酒吧', ca: 'Bar' },
  trade_name_pets: { es: 'Cuidado de mascotas', en: 'Pet care', zh: '宠物护理', ca: 'Cura de mascotes' },
  trade_name_massage: { es: 'Masajes y spa', en: 'Massage and spa', zh: '按摩与水疗', ca: 'Massatges i spa' },
  trade_name_shop: { es: 'Tienda', en: 'Shop', zh: '商店', ca: 'Botiga' },
  trade_name_garage: { es: 'Taller mecánico', en: 'Garage', zh: '汽车维修店', ca: 'Taller mecànic' },
  trade_name_cleaning: { es: 'Limpieza', en: 'Cleaning', zh: '清洁服务', ca: 'Neteja' },
  trade_name_physio: { es: 'Fisioterapia', en: 'Physiotherapy', zh: '物理治疗', ca: 'Fisioteràpia' },
} satisfies Texts;
