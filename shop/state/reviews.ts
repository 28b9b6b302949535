/** A review that a customer has written since the start. */
export interface WrittenReview {
  /** Code of the product. */
  product: string;
  /** Milliseconds since 1970. */
  date: number;
  /** 1 to 5; 0 when none was chosen. */
  stars: number;
  text: string;
  name: string;
  avatar: string | null;
}
