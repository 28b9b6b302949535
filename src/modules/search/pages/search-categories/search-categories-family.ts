import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { map } from 'rxjs';
import { Header } from '@/components/header/header';
import { AppConfig } from '@/config/config';
import { ProductCategoryFamily } from '@/modules/catalogue/model/product-category';
import { ProductCategoryService } from '@/modules/catalogue/providers/product-category-service';
import { ProductPages } from '@/modules/catalogue/providers/product-pages';
import { SearchFamilyDataSet } from '@/modules/search/providers/search-data-sets';
import { Navigation } from '@/platform/navigation/navigation';
import { useScreen } from '@/platform/navigation/use-screen';
import { StringUtils } from '@/util/string-utils';
import { CatalogueLevel } from './catalogue-level';

@Component({
  selector: 'page-search-categories-family',
  imports: [CatalogueLevel, Header],
  template: `
    <app-header />
    <search-catalogue-level
      icon="tag"
      [heading]="categoryName()"
      [rows]="families"
      (chosen)="familyAction($event)"
    />
  `,
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SearchCategoriesFamilyPage {
  readonly categoryCode = input.required<string>();
  readonly categoryName = input.required<string>();

  private readonly categories = inject(ProductCategoryService);
  private readonly navigation = inject(Navigation);
  private readonly pages = inject(ProductPages);

  protected readonly families = rxResource({
    params: this.categoryCode,
    stream: ({ params: categoryCode }) =>
      this.categories
        .getFamilies(categoryCode)
        .pipe(map((rows) => rows.filter(({ familyCode }) => StringUtils.isNotEmpty(familyCode)))),
  });

  constructor() {
    useScreen({
      analytics: () => ({
        name: `Pantalla de Familia ${this.categoryCode()}`,
        facebook: { id: `${this.categoryCode()} ${this.categoryName()}`, type: 'Categoria' },
      }),
    });
  }

  protected familyAction({ familyCode, description, subLevel }: ProductCategoryFamily): void {
    const codes = { categoryCode: this.categoryCode(), familyCode };
    if (subLevel === AppConfig.app.defaultNO) {
      const dataSet = new SearchFamilyDataSet(this.pages, codes);
      void this.navigation.push('ProductListingPage', { dataSet, title: description });
    } else {
      const names = { categoryName: this.categoryName(), familyName: description };
      void this.navigation.push('SearchCategoriesSubFamilyPage', { ...codes, ...names });
    }
  }
}
