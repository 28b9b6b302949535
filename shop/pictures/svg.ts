export const svg = (width: number, height: number, content: string): string =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}" font-family="Montserrat,'Segoe UI',Roboto,Helvetica,Arial,sans-serif">${content}</svg>`;

/** An icon with its upper left corner here, so many pixels wide. */
export const place = (icon: string, x: number, y: number, width: number): string =>
  `<g transform="translate(${x} ${y}) scale(${width / 32})">${icon}</g>`;

export const escapeText = (text: string): string =>
  text.replace(/[<>&"]/g, (character) => `&#${character.charCodeAt(0)};`);
