import type { Texts } from '../Texts';

/** The last questions before a business opens: what it works with. */
export const onboardingLauncher = {
  onboarding_launcher_title: { es: 'Cómo trabajas', en: 'How you work', zh: '您的经营方式', ca: 'Com treballes' },
  onboarding_launcher_intro_title: {
    es: 'Deja a la vista solo lo que usas',
    en: 'Show only what you use',
    zh: '只显示您用得上的功能',
    ca: 'Deixa a la vista només el que fas servir',
  },
  onboarding_launcher_intro_text: {
    es: 'Te preguntamos lo justo. Podrás cambiarlo todo en los ajustes.',
    en: 'We ask no more than we need. You can change it all in the settings.',
    zh: '只问必要的问题，之后可在设置中更改。',
    ca: 'Et preguntem el just. Ho podràs canviar tot a la configuració.',
  },
  onboarding_launcher_start: { es: 'Responder', en: 'Answer', zh: '开始回答', ca: 'Respon' },
  onboarding_launcher_all: {
    es: 'Quiero verlo todo',
    en: 'Show me everything',
    zh: '全部显示',
    ca: 'Ho vull veure tot',
  },
  onboarding_launcher_all_text: {
    es: 'Sin preguntas.',
    en: 'No questions.',
    zh: '无需回答问题。',
    ca: 'Sense preguntes.',
  },
  onboarding_launcher_yes: { es: 'Sí', en: 'Yes', zh: '是', ca: 'Sí' },
  onboarding_launcher_no: { es: 'No', en: 'No', zh: '否', ca: 'No' },
  onboarding_launcher_summary_title: {
    es: 'Esto es lo que verás',
    en: 'This is what you will see',
    zh: '您将看到以下功能',
    ca: 'Això és el que veuràs',
  },
  onboarding_launcher_summary_text: {
    es: 'Ventas, catálogo, clientes y equipo están siempre.',
    en: 'Sales, catalog, customers and team are always there.',
    zh: '销售、商品目录、顾客和团队功能始终保留。',
    ca: 'Vendes, catàleg, clients i equip hi són sempre.',
  },
  onboarding_launcher_add: {
    es: 'También puedes añadir',
    en: 'You can also add',
    zh: '还可以添加',
    ca: 'També hi pots afegir',
  },
  onboarding_launcher_add_app: { es: 'Añadir', en: 'Add it', zh: '添加', ca: 'Afegeix' },

  onboarding_question_appointments: {
    es: '¿Das cita?',
    en: 'Do you take appointments?',
    zh: '您接受预约吗？',
    ca: 'Dones cita?',
  },
  onboarding_question_appointments_text: {
    es: 'Para saber quién viene, cuándo y con quién.',
    en: 'To know who comes, when, and to whom.',
    zh: '清楚谁何时来、由谁服务。',
    ca: 'Per saber qui ve, quan i amb qui.',
  },
  onboarding_question_tables: {
    es: '¿Sirves en mesas?',
    en: 'Do you serve at tables?',
    zh: '您提供堂食吗？',
    ca: 'Serveixes a taula?',
  },
  onboarding_question_tables_text: {
    es: 'Para llevar una cuenta por mesa.',
    en: 'To keep a bill for each table.',
    zh: '为每桌单独记账。',
    ca: 'Per portar un compte per taula.',
  },
  onboarding_question_cash: {
    es: '¿Cuentas la caja al cerrar?',
    en: 'Do you count the drawer when you close?',
    zh: '打烊时您会清点现金吗？',
    ca: 'Comptes la caixa en tancar?',
  },
  onboarding_question_cash_text: {
    es: 'Para ver si falta o sobra dinero.',
    en: 'To see whether money is missing or left over.',
    zh: '以便核对现金是否有差额。',
    ca: 'Per veure si falten o sobren diners.',
  },

  onboarding_app_add_service: {
    es: 'Da una cita en segundos',
    en: 'Book somebody in seconds',
    zh: '几秒完成预约',
    ca: 'Dona cita en segons',
  },
  onboarding_app_add_service_more: {
    es: 'Elige el servicio, quién atiende y una hora libre. El cliente recibe su cita.',
    en: 'Choose the service, who does it and a free time. The customer gets the appointment.',
    zh: '选择服务、服务人员和空闲时间，顾客即可收到预约。',
    ca: 'Tria el servei, qui atén i una hora lliure. El client rep la seva cita.',
  },
  onboarding_app_calendar: {
    es: 'El día de todo el equipo',
    en: 'The day of the whole team',
    zh: '全团队的日程',
    ca: 'El dia de tot l’equip',
  },
  onboarding_app_calendar_more: {
    es: 'Las citas de cada uno, hora a hora. Muévelas con el dedo.',
    en: 'Everybody’s appointments, hour by hour. Move them with a finger.',
    zh: '按小时显示每位成员的预约，拖动即可调整。',
    ca: 'Les cites de cadascú, hora a hora. Mou-les amb el dit.',
  },
  onboarding_app_services: {
    es: 'Encuentra cualquier cita',
    en: 'Find any appointment',
    zh: '查找任何预约',
    ca: 'Troba qualsevol cita',
  },
  onboarding_app_services_more: {
    es: 'Las pasadas y las que vienen, por cliente, día o estado.',
    en: 'Past and coming ones, by customer, day or state.',
    zh: '按顾客、日期或状态查找过去和将来的预约。',
    ca: 'Les passades i les que venen, per client, dia o estat.',
  },
  onboarding_app_tables: {
    es: 'Una cuenta por mesa',
    en: 'A bill for each table',
    zh: '每桌一单',
    ca: 'Un compte per taula',
  },
  onboarding_app_tables_more: {
    es: 'Ve qué mesas están libres, quién espera y cuánto llevan.',
    en: 'See which tables are free, who waits and what they have had.',
    zh: '查看空闲餐桌、等候顾客和消费金额。',
    ca: 'Mira quines taules són lliures, qui espera i què porten.',
  },
  onboarding_app_cash: {
    es: 'Cuadra la caja del día',
    en: 'Balance the drawer of the day',
    zh: '核对当天现金',
    ca: 'Quadra la caixa del dia',
  },
  onboarding_app_cash_more: {
    es: 'Cuenta monedas y billetes. Tandrel dice cuánto debería haber.',
    en: 'Count coins and notes. Tandrel says how much there should be.',
    zh: '清点硬币和纸币，Tandrel 会告诉您应有的金额。',
    ca: 'Compta monedes i bitllets. Tandrel diu quant hi hauria d’haver.',
  },
} satisfies Texts;
