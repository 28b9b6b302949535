/** A lender with whom purchases can be paid in monthly installments. */
export interface InstallmentMethod {
  id_config: number;
  descripcion: string;
  /** Its logo. */
  img: string;
  programa: string;
}

/** A lender's plan for one product. */
export interface InstallmentQuotaOption {
  /** 0 is the single payment. */
  id_det_config: number;
  id_config: number;
  /** The number of monthly payments. */
  cuota: number | string | null;
  descripcion: string;
  programa_cuota: string;
  /** "A" when the lender adds its interest. */
  interes_estado: string;
  estado: string;
}
