/*
 * Words for the rooms of a business and the tables drawn in them. The keys say floor plan where
 * people read room: floor_plans is about the list of rooms, floor_plan about a single one.
 */
import type { Texts } from './Texts';

/**
 * Each level has its own words for being empty. Without rooms, people are told to add one; in a
 * room without tables, they are told to draw the plan, since that is how tables are added.
 */
export const floor = {
  floor_plans_title: { es: 'Salas', en: 'Rooms', zh: '区域', ca: 'Sales' },
  floor_plans_empty_title: {
    es: 'Aún no hay salas',
    en: 'No rooms yet',
    zh: '还没有区域',
    ca: 'Encara no hi ha sales',
  },
  floor_plans_empty_text: {
    es: 'Añade el comedor o la terraza y dibuja sus mesas.',
    en: 'Add the dining room or the terrace, and draw its tables.',
    zh: '添加餐厅或露台，并绘制餐桌。',
    ca: 'Afegeix el menjador o la terrassa i dibuixa les taules.',
  },
  floor_plans_add: { es: 'Añadir una sala', en: 'Add a room', zh: '添加区域', ca: 'Afegeix una sala' },
  floor_plans_name: { es: 'Nombre', en: 'Name', zh: '名称', ca: 'Nom' },
  floor_plans_name_placeholder: {
    es: 'Comedor, terraza…',
    en: 'Dining room, terrace…',
    zh: '餐厅、露台…',
    ca: 'Menjador, terrassa…',
  },
  floor_plan_information: { es: 'Sala', en: 'Room', zh: '区域', ca: 'Sala' },
  floor_plan_tables: { es: 'Mesas', en: 'Tables', zh: '餐桌', ca: 'Taules' },
  floor_plan_no_tables: {
    es: 'Dibuja el plano para añadir mesas',
    en: 'Draw the plan to add tables',
    zh: '绘制平面图以添加餐桌',
    ca: 'Dibuixa el plànol per afegir taules',
  },
  floor_plan_diagram_editor: { es: 'Dibujar el plano', en: 'Draw the plan', zh: '绘制平面图', ca: 'Dibuixa el plànol' },
} satisfies Texts;
