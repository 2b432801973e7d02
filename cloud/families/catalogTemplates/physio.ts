import { shelf } from './shelves';

/** Factors beside a session. */
export const physio = [
  shelf(
    ['Sessions', 'Sesiones'],
    '2F9E8F',
    `
🦴 | Physiotherapy session    | Sesión de fisioterapia      | 45  | 1
🩺 | First visit              | Primera visita              | 60  | 1.2
🦵 | Short session            | Sesión corta                | 30  | 0.7
`,
  ),
  shelf(
    ['Treatments', 'Tratamientos'],
    '2F5D9B',
    `
💆 | Therapeutic massage      | Masaje terapéutico          | 45  | 1
🏃 | Sports physiotherapy     | Fisioterapia deportiva      | 45  | 1.1
📍 | Dry needling             | Punción seca                | 30  | 0.9
🤰 | Pelvic floor             | Suelo pélvico               | 60  | 1.3
⚡ | Electrotherapy           | Electroterapia              | 30  | 0.7
🌊 | Shock waves              | Ondas de choque             | 30  | 1.2
💧 | Lymphatic drainage       | Drenaje linfático           | 60  | 1.2
🩹 | Kinesiology tape         | Vendaje neuromuscular       | 15  | 0.3
`,
  ),
  shelf(
    ['Rehabilitation', 'Rehabilitación'],
    '4FA38F',
    `
🏥 | After an operation       | Tras una operación          | 45  | 1.1
🫁 | Respiratory              | Fisioterapia respiratoria   | 45  | 1
👶 | For children             | Fisioterapia infantil       | 45  | 1
🧘 | Therapeutic pilates      | Pilates terapéutico         | 60  | 0.5
`,
  ),
];
