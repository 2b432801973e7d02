/*
 * Holds the labels of a vehicle's form and the notice shown when a membership is tied to the
 * vehicle, in four languages.
 */
import type { Texts } from '@/foundation/texts/Texts';

/**
 * `satisfies` checks the entries against `Texts` but keeps the exact keys in the type, so a
 * misspelled key can still be caught where it is used.
 */
export const vehicle = {
  vehicle_new: { es: 'Nuevo vehículo', en: 'New vehicle', zh: '新车辆', ca: 'Vehicle nou' },
  vehicle_edit: { es: 'Editar vehículo', en: 'Edit vehicle', zh: '编辑车辆', ca: 'Edita el vehicle' },
  vehicle_plate: { es: 'Matrícula', en: 'License plate', zh: '车牌号', ca: 'Matrícula' },
  vehicle_brand: { es: 'Marca', en: 'Make', zh: '品牌', ca: 'Marca' },
  vehicle_model: { es: 'Modelo', en: 'Model', zh: '型号', ca: 'Model' },
  vehicle_year: { es: 'Año', en: 'Year', zh: '年份', ca: 'Any' },
  vehicle_color: { es: 'Color', en: 'Color', zh: '颜色', ca: 'Color' },
  vehicle_member: {
    es: 'Hay una membresía para este vehículo. Si el cliente tiene otro, cambia aquí la matrícula.',
    en: 'A membership is for this vehicle. If the customer has a new one, change the plate here.',
    zh: '此车辆绑定了会员。如顾客已换车，请在此修改车牌号。',
    ca: 'Hi ha una subscripció per a aquest vehicle. Si el client en té un altre, canvia aquí la matrícula.',
  },
} satisfies Texts;
