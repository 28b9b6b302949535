import { bootstrapApplication } from '@angular/platform-browser';
import { Component, inject, signal } from '@angular/core';
import { provideIonicAngular, IonContent, IonApp, ModalController, AlertController, ToastController, ActionSheetController, LoadingController } from '@ionic/angular';
import { SCREENS } from '@/platform/navigation/screens';
import { provideHttpClient } from '@angular/common/http';
import { provideTranslateService } from '@ngx-translate/core';
import { Header } from '@/components/header/header';
import { ProductTile } from '@/components/product-tile/product-tile';
import { Skeleton } from '@/components/skeleton/skeleton';
import { ListState } from '@/components/list-state/list-state';
import { Slider } from '@/components/slider/slider';
import { Slide } from '@/components/slider/slide';
import { Picture } from '@/components/picture/picture';
import { Quantity } from '@/components/quantity/quantity';
import { Card } from '@/components/card/card';
import { Review } from '@/components/review/review';
import { Sheet } from '@/components/sheet/sheet';
import { Price } from '@/components/price/price';
import { QuickAccess } from '@/components/quick-access/quick-access';
import { countdown } from '@/util/countdown';
import { Product } from '@/modules/products/model/product';

@Component({ selector: 'app-demo-sheet', imports: [Sheet], template: `<app-sheet heading="Razones para comprarlo"><p>Texto <b>uno</b></p><p>Lorem ipsum dolor sit amet.</p></app-sheet>`, styles: `app-sheet{--sheet-height:55dvh}` })
class DemoSheet {}

const q = new URLSearchParams(location.search);

@Component({
  selector: 'app-root',
  imports: [IonApp, IonContent, Header, ProductTile, Skeleton, ListState, Slider, Slide, Picture, Quantity, Card, Review, Price, QuickAccess],
  styles: `
    section { padding: 12px }
    .row{display:flex;gap:12px;align-items:center;margin-block:12px}
  `,
  template: `
  <ion-app>
  <div class="ion-page" [class.can-go-back]="view !== 'home'">
    @switch (view) {
      @case ('home') { <app-header style="--header-background: #002856" search [cart]="12" /> }
      @default { <app-header [heading]="'Todas las promociones de Semana Santa y más'" [subheading]="sub" [cart]="3" (headingPressed)="log('h')" /> }
    }
    <ion-content>
      @switch (view) {
        @case ('home') {
          <app-slider loop [interval]="2500" style="margin-top:12px" (indexChange)="log($event)">
            <img *appSlide="let b of banners()" class="banner" [appPicture]="b.image" alt="" (click)="log(b.image)" />
          </app-slider>
          <app-slider pager style="margin-block: 12px">
            <img *appSlide="let b of banners()" class="banner" [appPicture]="b.image" alt="" />
          </app-slider>
          <app-slider loop [perView]="1.125">
            <img *appSlide="let b of banners8" class="banner" [appPicture]="b.image" alt="" />
          </app-slider>
          <div class="tiles">
            @for (p of products().slice(0, 6); track p.productCode) {
              <app-product-tile [product]="p" [countdown]="countdown(p.promoExpiration, now())" />
            }
            <app-skeleton [count]="2" />
          </div>
        }
        @case ('list') {
          <div class="tiles">
            @for (p of products(); track p.productCode) {
              <app-product-tile [product]="p" [countdown]="countdown(p.promoExpiration, now())" (heart)="like(p)" />
            }
            <app-skeleton [count]="2" />
          </div>
        }
        @case ('states') {
          <app-list-state>No encontramos información de productos.</app-list-state>
          <app-list-state icon="sync" retry (retried)="log('retry')">¿Tienes conexión de internet?</app-list-state>
          <app-list-state icon="albums" retry (retried)="log('retry')">No encontramos información de productos.</app-list-state>
        }
        @case ('parts') {
          <app-card heading="AGREGAR AL CARRITO">
            <div class="row"><app-quantity editable [value]="qty()" [limit]="5" (changed)="qty.set($event)" (refused)="log('refused')" /><button class="button">Agregar al carrito</button></div>
            <div class="row"><app-quantity [value]="qty()" [most]="10" (changed)="qty.set($event)" /> <app-price [price]="1250000" [realPrice]="1650000" style="font-size: 28px" /></div>
          </app-card>
          <app-card heading="INFORMACIÓN DEL PRODUCTO" [(folded)]="folded"><p>MARCA: Quentel</p></app-card>
          <app-card heading="ARTÍCULOS RELACIONADOS">
            <app-slider [perView]="2.25">
              <app-product-tile *appSlide="let p of products().slice(10, 20)" [product]="p" withoutMenu (opened)="log(p.description)" />
            </app-slider>
          </app-card>
          <app-card heading="RECOMENDACIONES (2)">
            @for (r of reviews; track $index) { <app-review [review]="r" /> }
          </app-card>
        }
      }
    </ion-content>
    <app-quick-access (chosen)="log($event)" />
  </div>
  </ion-app>`,
})
class Gallery {
  view = q.get('view') ?? 'home';
  sub = q.get('sub');
  modals = inject(ModalController); alerts = inject(AlertController); toasts = inject(ToastController); sheets = inject(ActionSheetController); loadings = inject(LoadingController);
  products = signal<Product[]>([]);
  banners = signal<{ image: string }[]>([1, 2, 3].map((i) => ({ image: '/pics/banner' + i + '.svg' })));
  banners8 = [1, 2, 3, 1, 2, 3].map((i) => ({ image: '/pics/banner' + i + '.svg' }));
  now = signal(Date.now());
  qty = signal(1);
  folded = signal(false);
  countdown = countdown;
  reviews = [
    { name: 'María Fernanda Solano', stars: 4, date: Date.now(), detail: 'Excelente producto, llegó antes de lo esperado y en perfecto estado.', avatar: null },
    { name: null, stars: null, date: null, detail: null, avatar: 'nada.png' },
  ] as never[];
  log = (x: unknown) => console.log('LOG', x);
  like(p: Product) { this.products.update((l) => l.map((x) => (x === p ? { ...x, isInWishList: x.isInWishList === 'S' ? 'N' : 'S' } : x))); }
  constructor() {
    (window as never as { gallery: Gallery }).gallery = this;
    fetch('/products.json').then((r) => r.json()).then((l: Product[]) => {
      const n = Number(q.get('n') ?? 300);
      l[1] = { ...l[1], image: '/pics/missing.svg', description: 'Refrigeradora con congelador inferior de acero inoxidable 420 litros con dispensador de agua y hielo' };
      l[3] = { ...l[3], isAvailable: 'N', availableInDays: 3, groupLabel: null };
      if (q.get('n')) while (l.length < n) l.push({ ...l[l.length % 300], productCode: 'x' + l.length });
      this.products.set(l.slice(0, n));
      if (!q.get('still')) setInterval(() => this.now.set(Date.now()), 1000);
    });
    setTimeout(async () => {
      const over = q.get('over');
      if (over === 'sheet') (await this.modals.create({ component: DemoSheet })).present();
      if (over === 'alert') (await this.alerts.create({ message: 'Para crear una lista de deseos debes crear una cuenta.', buttons: ['Ingresa aquí', 'Cerrar'] })).present();
      if (over === 'toast') (await this.toasts.create({ message: 'Ya compraste la cantidad máxima permitida para este producto', position: 'bottom' })).present();
      if (over === 'actions') (await this.sheets.create({ header: 'Ordenar por', buttons: [{ text: 'Guardar para luego' }, { text: 'Compartir' }, { text: 'Productos similares' }, { text: 'Cancelar', role: 'cancel' }] })).present();
      if (over === 'loading') (await this.loadings.create({ message: q.get('text') ?? undefined })).present();
    }, 300);
  }
}

bootstrapApplication(Gallery, { providers: [provideIonicAngular({ mode: 'md', useSetInputAPI: true }), provideHttpClient(), provideTranslateService(), { provide: SCREENS, useValue: {} }] });
