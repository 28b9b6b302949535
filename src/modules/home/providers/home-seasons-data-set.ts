import { inject, Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import { AppConfig } from '@/config/config';
import { Product } from '@/modules/catalogue/model/product';
import { Season } from '@/modules/catalogue/model/season';
import { CatalogueDataSet } from '@/modules/catalogue/providers/catalogue-data-set';
import { ProductPages } from '@/modules/catalogue/providers/product-pages';
import { ProductService } from '@/modules/catalogue/providers/product-service';
import { DataSet } from '@/modules/datasets/data-set';
import { ShelfSet } from './shelf-set';

const { app } = AppConfig;

export type ListedSeason = Season & { seasonId: string };

class SeasonDataSet extends CatalogueDataSet {
  constructor(
    pages: ProductPages,
    private readonly seasonId: string,
  ) {
    super(pages);
  }

  protected retrievePage(pageId: number): Observable<Product[]> {
    return this.pages.season({ seasonId: this.seasonId, pageId });
  }
}

/** The shop's seasons, each with the first page of its products. */
@Injectable({ providedIn: 'root' })
export class HomeSeasonsDataSet extends ShelfSet<ListedSeason> {
  private readonly pages = inject(ProductPages);
  private readonly products = inject(ProductService);

  /** All products of the season, for a listing. */
  listOf({ seasonId }: ListedSeason): DataSet<Product> {
    return new SeasonDataSet(this.pages, seasonId);
  }

  protected retrieveEntries(): Observable<ListedSeason[]> {
    return this.products
      .getSeasons()
      .pipe(map((seasons) => seasons.filter((season): season is ListedSeason => season.seasonId !== null)));
  }

  protected retrieveProducts({ seasonId }: ListedSeason): Observable<Product[]> {
    return this.pages.season({ seasonId, pageId: app.defaultPage });
  }
}
