import type { Texts } from './Texts';

export const word = {
  word_ok: { es: 'Aceptar', en: 'OK', zh: '确定', ca: "D'acord" },
  word_cancel: { es: 'Cancelar', en: 'Cancel', zh: '取消', ca: 'Cancel·la' },
  word_close: { es: 'Cerrar', en: 'Close', zh: '关闭', ca: 'Tanca' },
  word_retry: { es: 'Reintentar', en: 'Try again', zh: '重试', ca: 'Torna-ho a provar' },
  word_continue: { es: 'Continuar', en: 'Continue', zh: '继续', ca: 'Continua' },
  word_save: { es: 'Guardar', en: 'Save', zh: '保存', ca: 'Desa' },
  word_confirm: { es: 'Confirmar', en: 'Confirm', zh: '确认', ca: 'Confirma' },
  word_points: { es: 'puntos', en: 'points', zh: '积分', ca: 'punts' },
} satisfies Texts;
