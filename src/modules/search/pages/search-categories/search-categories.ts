import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { Header } from '@/components/header/header';
import { AppConfig } from '@/config/config';
import { ProductCategory } from '@/modules/catalogue/model/product-category';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { Navigation } from '@/platform/navigation/navigation';
import { useScreen } from '@/platform/navigation/use-screen';
import { CatalogueLevel } from './catalogue-level';

@Component({
  selector: 'page-search-categories',
  imports: [CatalogueLevel, Header],
  template: `
    <app-header />
    <search-catalogue-level
      heading="CATEGORÍAS"
      icon="list"
      [rows]="categories"
      (chosen)="showFamilies($event)"
    />
  `,
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SearchCategoriesPage {
  private readonly navigation = inject(Navigation);
  private readonly sessionManager = inject(SessionManagerService);

  protected readonly categories = rxResource({
    stream: () => this.sessionManager.getDataSet(AppConfig.session.PRODUCT_CATEGORY),
  });

  constructor() {
    useScreen({
      analytics: { name: 'Pantalla de Productos por Categorias', facebook: { id: 'Categorias' } },
    });
  }

  protected showFamilies({ code, description }: ProductCategory): void {
    void this.navigation.push('SearchCategoriesFamilyPage', {
      categoryCode: code,
      categoryName: description,
    });
  }
}
