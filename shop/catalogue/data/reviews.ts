/** Who writes reviews, and what they say for the stars they give. */
export const reviewers =
  'María Fernanda, José Pablo, Karla V., Esteban M., Doña Lidieth, Andrés Q., Yorleny, Kenneth A., Sofía, Luis Diego, Gabriela S., Marvin, Paola R., Don Rafael, Ximena, Jeison C.'.split(
    ', ',
  );

/**
 * Keys are whole stars from 1 to 5, so an average such as 4.5 must be rounded before the lookup or
 * it finds nothing. The lists shrink from four texts to one, so an index has to be bounded by the
 * chosen list: index 2 exists for 4 stars but is undefined for 3.
 */
export const reviewTexts: Record<number, string[]> = {
  5: [
    'Excelente, llegó antes de lo esperado y muy bien empacado.',
    'Justo lo que buscaba. Lo recomiendo con los ojos cerrados.',
    'Muy buena calidad por el precio. Voy a pedir más.',
    'Tuanis, llegó todo como lo pedí.',
  ],
  4: [
    'Muy bueno. Le quito una estrella porque la caja venía golpeada.',
    'Cumple con lo que dice. Volvería a comprarlo.',
    'Buen producto, aunque esperaba el envío un día antes.',
  ],
  3: ['Está bien para el precio, sin más.', 'Normalito. Sirve, pero he tenido mejores.'],
  2: ['No me convenció, esperaba algo mejor por ese precio.'],
  1: ['Me llegó en mal estado. El cambio fue rápido, eso sí.'],
};
