/** What Dominicans call a thing by another name. Both are of the same gender, so that a sentence stays right around them. */
const WORDS: Record<string, string> = {
  albarán: 'conduce',
  albaranes: 'conduces',
  arqueo: 'cuadre',
  arqueos: 'cuadres',
  coche: 'carro',
  coches: 'carros',
  coste: 'costo',
  costes: 'costos',
  datáfono: 'verifone',
  datáfonos: 'verifones',
  fichado: 'ponchado',
  fichaje: 'ponche',
  fichajes: 'ponches',
  fichar: 'ponchar',
  fíchalo: 'pónchalo',
  iva: 'ITBIS',
  'lavado de coches': 'car wash',
  móvil: 'celular',
  móviles: 'celulares',
  nif: 'RNC',
  ordenador: 'computador',
};

const known = new Map<string, string>();

/** A text in the Spanish of Spain, as Dominicans say it. */
export function inDominican(text: string): string {
  let said = known.get(text);
  if (said === undefined) {
    said = text.replace(/lavado de coches|\p{L}+/giu, word => {
      const other = Object.hasOwn(WORDS, word.toLowerCase()) ? WORDS[word.toLowerCase()] : word;
      return /^\p{Lu}/u.test(word) ? other[0].toUpperCase() + other.slice(1) : other;
    });
    known.set(text, said);
  }
  return said;
}
