/*
 * Labels the ways to bring in a photo, picture, video or PDF, and the controls for fitting a
 * picture.
 */
import type { Texts } from './Texts';

/**
 * The camera and picture choices have a second line under a _text key; video and PDF have none, so
 * a list can't assume one for each choice.
 */
export const picker = {
  picker_camera: { es: 'Hacer una foto', en: 'Take a photo', zh: '拍照', ca: 'Fes una foto' },
  picker_camera_text: { es: 'Con la cámara', en: 'With the camera', zh: '使用相机', ca: 'Amb la càmera' },
  picker_image: { es: 'Elegir una imagen', en: 'Choose a picture', zh: '选择图片', ca: 'Tria una imatge' },
  picker_image_text: {
    es: 'De este dispositivo',
    en: 'From this device',
    zh: '从本设备中选择',
    ca: "D'aquest dispositiu",
  },
  picker_video: { es: 'Elegir un vídeo', en: 'Choose a video', zh: '选择视频', ca: 'Tria un vídeo' },
  picker_document: { es: 'Elegir un PDF', en: 'Choose a PDF', zh: '选择 PDF', ca: 'Tria un PDF' },
  picker_crop: { es: 'Ajustar la imagen', en: 'Fit the picture', zh: '调整图片', ca: 'Ajusta la imatge' },
  picker_closer: { es: 'Acercar', en: 'Closer', zh: '放大', ca: 'Apropa' },
  picker_farther: { es: 'Alejar', en: 'Farther', zh: '缩小', ca: 'Allunya' },
} satisfies Texts;
