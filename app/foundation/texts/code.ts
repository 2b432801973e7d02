/*
 * Guides somebody through entering a code by camera, by scanner or by hand, and words the question
 * that follows when a membership or a coupon has to be chosen. Signing in has its own title and
 * its own placeholder, apart from those for items and customers.
 */
import type { Texts } from './Texts';

/**
 * Each hint fits one way of reading: the camera hint asks to hold the code up, the scanner hint to
 * use the scanner. code_verifier_no_camera names the two ways left without a camera, typing and a
 * scanner, so it has to change if either goes. code_verifier_no_membership is the answer that
 * declines code_verifier_which_membership; the coupon question has no such answer here.
 */
export const code = {
  code_verifier_title: { es: 'Leer un código', en: 'Scan a code', zh: '扫码', ca: 'Llegir un codi' },
  code_verifier_login_title: {
    es: 'Entrar con un código',
    en: 'Sign in with a code',
    zh: '扫码登录',
    ca: 'Entrar amb un codi',
  },
  code_verifier_barcode: { es: 'Código o número', en: 'Code or number', zh: '码或编号', ca: 'Codi o número' },
  code_verifier_customer: {
    es: 'Tarjeta, teléfono o matrícula',
    en: 'Card, phone or plate',
    zh: '卡号、电话或车牌',
    ca: 'Targeta, telèfon o matrícula',
  },
  code_verifier_login_code_placeholder: { es: 'Código de acceso', en: 'Access code', zh: '登录码', ca: "Codi d'accés" },
  code_verifier_camera_hint: {
    es: 'Pon el código delante de la cámara.',
    en: 'Hold the code in front of the camera.',
    zh: '请将码对准摄像头。',
    ca: 'Posa el codi davant de la càmera.',
  },
  code_verifier_scanner_hint: {
    es: 'Lee el código con el lector.',
    en: 'Read the code with the scanner.',
    zh: '请用扫码枪扫描。',
    ca: 'Llegeix el codi amb el lector.',
  },
  code_verifier_no_camera: {
    es: 'Aquí no hay cámara. Escribe el código o usa un lector.',
    en: 'There is no camera here. Type the code, or use a scanner.',
    zh: '没有可用的摄像头，请输入编号或使用扫码枪。',
    ca: 'Aquí no hi ha càmera. Escriu el codi o fes servir un lector.',
  },
  code_verifier_type: { es: 'Escribir el código', en: 'Type the code', zh: '手动输入', ca: 'Escriure el codi' },
  code_verifier_use_camera: {
    es: 'Usar la cámara',
    en: 'Use the camera',
    zh: '使用摄像头',
    ca: 'Fer servir la càmera',
  },
  code_verifier_unknown: {
    es: 'Este código no vale aquí.',
    en: 'This code is not known here.',
    zh: '无法识别此码。',
    ca: 'Aquest codi no val aquí.',
  },
  code_verifier_which_membership: {
    es: '¿Qué suscripción?',
    en: 'Which membership?',
    zh: '选择会员',
    ca: 'Quina subscripció?',
  },
  code_verifier_no_membership: {
    es: 'Sin suscripción',
    en: 'Without a membership',
    zh: '不使用会员',
    ca: 'Sense subscripció',
  },
  code_verifier_which_coupon: { es: '¿Qué cupón?', en: 'Which coupon?', zh: '选择优惠券', ca: 'Quin cupó?' },
} satisfies Texts;
