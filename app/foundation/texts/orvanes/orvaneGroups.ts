import type { Texts } from '@/foundation/texts/Texts';

/** The groups of an organization. */
export const orvaneGroups = {
  orvane_group: { es: 'Grupo', en: 'Group', zh: '小组', ca: 'Grup' },
  orvane_groups: { es: 'Grupos', en: 'Groups', zh: '小组', ca: 'Grups' },
  orvane_people_count: { es: 'Personas: %count%', en: 'People: %count%', zh: '成员：%count%', ca: 'Persones: %count%' },
  orvane_people_in_groups: {
    es: '%people% personas en %groups% grupos',
    en: '%people% people in %groups% groups',
    zh: '%groups% 个小组，共 %people% 人',
    ca: '%people% persones en %groups% grups',
  },
  orvane_groups_empty: { es: 'Aún no hay grupos', en: 'No groups yet', zh: '暂无小组', ca: 'Encara no hi ha grups' },
  orvane_groups_empty_text: {
    es: 'Los grupos son locales, equipos o turnos. Un mensaje puede ir solo a algunos.',
    en: 'Groups are places, teams or shifts. A message can go to some of them only.',
    zh: '小组可以是地点、团队或班次，消息可只发给部分小组。',
    ca: 'Els grups són locals, equips o torns. Un missatge pot anar només a alguns.',
  },
  orvane_groups_none: { es: 'Sin grupos dentro', en: 'No groups inside', zh: '没有下级小组', ca: 'Sense grups a dins' },
  orvane_group_new: { es: 'Nuevo grupo', en: 'New group', zh: '新建小组', ca: 'Grup nou' },
  orvane_group_name: { es: 'Nombre', en: 'Name', zh: '名称', ca: 'Nom' },
  orvane_group_description: { es: 'Para qué es', en: 'What it is for', zh: '用途', ca: 'Per a què és' },
  orvane_group_parent: { es: 'Forma parte de', en: 'Part of', zh: '上级小组', ca: 'Forma part de' },
  orvane_group_move: {
    es: 'Mover a otro grupo',
    en: 'Put into another group',
    zh: '移至其他小组',
    ca: 'Mou a un altre grup',
  },
  orvane_group_delete: {
    es: '¿Eliminar %name%? Sus personas siguen en la organización.',
    en: 'Delete %name%? Its people stay in the organization.',
    zh: '要删除%name%吗？其成员仍保留在组织中。',
    ca: "Vols eliminar %name%? Les persones segueixen a l'organització.",
  },
  orvane_group_delete_inner: {
    es: '¿Eliminar %name%? Los grupos de dentro se quedan, un nivel más arriba.',
    en: 'Delete %name%? The groups inside stay, one step higher.',
    zh: '要删除%name%吗？下级小组将上移一级。',
    ca: 'Vols eliminar %name%? Els grups de dins es queden, un nivell més amunt.',
  },
  orvane_people: { es: 'Personas', en: 'People', zh: '成员', ca: 'Persones' },
  orvane_people_empty: {
    es: 'Aún no hay nadie',
    en: 'Nobody is here yet',
    zh: '暂无成员',
    ca: 'Encara no hi ha ningú',
  },
  orvane_people_none: {
    es: 'Nadie en este mismo grupo',
    en: 'Nobody in this very group',
    zh: '本小组暂无成员',
    ca: 'Ningú en aquest mateix grup',
  },
} satisfies Texts;
