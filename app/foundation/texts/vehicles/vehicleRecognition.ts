import type { Texts } from '@/foundation/texts/Texts';

/** What is said where a camera looks at a car. */
export const vehicleRecognition = {
  vehicle_recognizer_read: {
    es: 'Leer la matrícula',
    en: 'Read the plate',
    zh: '读取车牌',
    ca: 'Llegeix la matrícula',
  },
  vehicle_plate_type: {
    es: 'Escribir la matrícula',
    en: 'Type the plate',
    zh: '输入车牌',
    ca: 'Escriu la matrícula',
  },
  vehicle_plate_number: { es: 'Matrícula', en: 'Plate', zh: '车牌号', ca: 'Matrícula' },
  vehicle_recognizer_no_camera: {
    es: 'Este dispositivo no tiene cámara. Elige una en los ajustes.',
    en: 'This device has no camera. Choose one in the settings.',
    zh: '此设备没有摄像头，请在设置中选择。',
    ca: 'Aquest dispositiu no té càmera. Tria-ne una a la configuració.',
  },
  vehicle_recognizer_snapshot_error: {
    es: 'La cámara no responde. Comprueba que esté encendida y que la contraseña sea correcta.',
    en: 'The camera does not answer. Check that it is on and that its password is right.',
    zh: '摄像头没有响应。请检查是否已开启，密码是否正确。',
    ca: 'La càmera no respon. Comprova que estigui encesa i que la contrasenya sigui correcta.',
  },
  vehicle_recognizer_offline: {
    es: 'Sin conexión no se puede leer la matrícula. Escríbela.',
    en: 'No plate can be read without a connection. Type it.',
    zh: '没有网络时无法读取车牌，请手动输入。',
    ca: 'Sense connexió no es pot llegir la matrícula. Escriu-la.',
  },
  vehicle_recognizer_recognize_error: {
    es: 'No se ha reconocido ningún coche. Acércalo a la cámara y prueba otra vez.',
    en: 'No car was recognized. Move it in front of the camera and try again.',
    zh: '未识别到车辆。请将车移到摄像头前再试。',
    ca: "No s'ha reconegut cap cotxe. Acosta'l a la càmera i torna-ho a provar.",
  },
  vehicle_recognition_matched: {
    es: 'Es el coche de la membresía',
    en: 'The car of the membership',
    zh: '与会员车辆相符',
    ca: 'És el cotxe de la subscripció',
  },
  vehicle_recognition_unmatched: {
    es: 'No es el coche de la membresía',
    en: 'Not the car of the membership',
    zh: '与会员车辆不符',
    ca: 'No és el cotxe de la subscripció',
  },
} satisfies Texts;
