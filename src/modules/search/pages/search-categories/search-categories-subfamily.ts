import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { map } from 'rxjs';
import { Header } from '@/components/header/header';
import { ProductCategorySubFamily } from '@/modules/catalogue/model/product-category';
import { ProductCategoryService } from '@/modules/catalogue/providers/product-category-service';
import { ProductPages } from '@/modules/catalogue/providers/product-pages';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { SearchFamilyDataSet } from '@/modules/search/providers/search-data-sets';
import { Navigation } from '@/platform/navigation/navigation';
import { useScreen } from '@/platform/navigation/use-screen';
import { StringUtils } from '@/util/string-utils';
import { CatalogueLevel } from './catalogue-level';

@Component({
  selector: 'page-search-categories-subfamily',
  imports: [CatalogueLevel, Header],
  template: `
    <app-header>
      <button class="text-button" type="button" (click)="viewUtils.handleNavigation('Root')">Cancelar</button>
    </app-header>
    <search-catalogue-level
      icon="tag"
      [heading]="categoryName() + ' > ' + familyName()"
      [rows]="subfamilies"
      (chosen)="filter($event)"
    />
  `,
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SearchCategoriesSubFamilyPage {
  readonly categoryCode = input.required<string>();
  readonly categoryName = input.required<string>();
  readonly familyCode = input.required<string>();
  readonly familyName = input.required<string>();

  private readonly categories = inject(ProductCategoryService);
  private readonly navigation = inject(Navigation);
  private readonly pages = inject(ProductPages);
  protected readonly viewUtils = inject(ViewUtils);

  private readonly codes = computed(() => ({
    categoryCode: this.categoryCode(),
    familyCode: this.familyCode(),
  }));
  protected readonly subfamilies = rxResource({
    params: this.codes,
    stream: ({ params: { categoryCode, familyCode } }) =>
      this.categories
        .getSubFamilies(categoryCode, familyCode)
        .pipe(map((rows) => rows.filter(({ subFamilyCode }) => StringUtils.isNotEmpty(subFamilyCode)))),
  });

  constructor() {
    useScreen({
      analytics: () => ({
        name: `Pantalla de SubFamilia ${this.familyName()}`,
        facebook: { id: `${this.familyCode()} ${this.familyName()}`, type: 'SubFamilia' },
      }),
    });
  }

  protected filter({ subFamilyCode, description }: ProductCategorySubFamily): void {
    const dataSet = new SearchFamilyDataSet(this.pages, { ...this.codes(), subfamilyCode: subFamilyCode });
    void this.navigation.push('ProductListingPage', { dataSet, title: description });
  }
}
