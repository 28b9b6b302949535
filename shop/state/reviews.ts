/** A review that a customer has written since the start, under its wire names. */
export interface Review {
  articulo: string;
  /** Milliseconds since 1970. */
  fecha: number;
  /** 1 to 5; 0 when none was chosen. */
  estrellas: number;
  detalle: string;
  nombre: string;
  imagen: string;
}
