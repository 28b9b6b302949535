/*
 * Supplies the coupon groups for the dashboard's template. They are constants of the class:
 * nothing is requested, and no method changes them. The two groups share one shape and differ in
 * that the available coupons carry a code and the used ones do not.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';

/** A tab of `RewardPage`. */
@Component({
  selector: 'page-reward-dashboard',
  imports: [IonContent],
  templateUrl: './reward-dashboard.html',
  styleUrl: './reward-dashboard.scss',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RewardDashboardPage {
  /** Samples, the same for every customer. */
  protected readonly groups: {
    /**
     * Heading of the group. The groups stand in the array in the order available, then used.
     */
    title: string;
    note: string;
    /**
     * `picture` is a bare file name, so whoever shows it has to add the folder. `code` is optional
     * and absent from the used coupons, so a reader must allow for undefined.
     */
    coupons: { picture: string; text: string; code?: string }[];
  }[] = [
    {
      title: 'CUPONES DISPONIBLES',
      note: 'Recompensas que te haz ganado.',
      coupons: [
        {
          picture: 'if_add-buy-plus-shopping-cart_532814.png',
          text: 'Producto gratis con la compra superior a 20 mil colones.',
          code: 'GR4T1S7',
        },
        {
          picture: 'if_bag-shoe_532813.png',
          text: 'Cupón de descuento de 10% en ropa para dama.',
          code: 'DAMA10K',
        },
        {
          picture: 'if_coupon-cut-discount_532784.png',
          text: 'Cupón de descuento de 25% aplicable a cualquier producto del outlet.',
          code: 'OUT25QB',
        },
      ],
    },
    {
      title: 'CUPONES UTILIZADOS',
      note: 'Cupones que ya haz canjeado.',
      coupons: [
        {
          picture: 'if_discount-coupon_532808.png',
          text: 'Producto exclusivo gratis con la compra superior a 80 mil colones.',
        },
        { picture: 'if_gift-present_532803.png', text: 'Sombrilla color naranja con gancho de repisa' },
        {
          picture: 'if_transport-delivery_532790.png',
          text: 'Cupón de envio gratis a cualquier zona del pais.',
        },
      ],
    },
  ];
}
