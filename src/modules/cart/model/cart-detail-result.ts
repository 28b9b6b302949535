/** What became of a product that was put into the cart. */
export interface CartDetailResult {
  /** One of the `RESULT_…` codes of `AppConfig.cart`. */
  result: number;
  /** `ITEM_INSERTED` or `ITEM_UPDATED`. */
  action: string;
  unitsAvailable: number;
  /** The units that the cart holds of it now, where it held some before. */
  itemAlreadyInCar?: number;
}
