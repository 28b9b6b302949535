import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslateService } from '@ngx-translate/core';
import { map, switchMap } from 'rxjs';
import { Editor } from '@/modules/profile/components/editor/editor';
import { ProfileHeader } from '@/modules/profile/components/editor/profile-header';
import { Icon } from '@/components/icon/icon';
import { ListState } from '@/components/list-state/list-state';
import { Picture } from '@/components/picture/picture';
import { Skeleton } from '@/components/skeleton/skeleton';
import { AppConfig } from '@/config/config';
import { ProductCategoryService } from '@/modules/catalogue/providers/product-category-service';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { Events } from '@/util/events';

const { event, session } = AppConfig;

/** The categories that interest the customer, from which the shop builds its suggestions. */
@Component({
  selector: 'page-product-category-setup',
  imports: [Icon, IonContent, ListState, Picture, ProfileHeader, Skeleton],
  templateUrl: './product-category-setup.html',
  styleUrl: './product-category-setup.scss',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductCategorySetupPage {
  private readonly categoryService = inject(ProductCategoryService);
  private readonly sessionManager = inject(SessionManagerService);
  private readonly events = inject(Events);
  private readonly texts = inject(TranslateService);
  private readonly viewUtils = inject(ViewUtils);
  private readonly editor = new Editor();
  private readonly customer = computed(() => this.sessionManager.getPrincipal()?.userId ?? null);

  protected readonly lists = rxResource({ params: this.customer, stream: () => this.load() });

  /** The tiles that were tapped, by code. A guest's stay through the sign-up. */
  private readonly marks = signal<ReadonlyMap<string, boolean>>(new Map());

  protected isMarked(code: string): boolean {
    return this.marks().get(code) ?? !!this.lists.value()?.saved.get(code);
  }

  protected toggle(code: string): void {
    this.marks.update((marks) => new Map(marks).set(code, !this.isMarked(code)));
  }

  protected save(): Promise<void> {
    return this.editor.presses.run(async () => {
      if (!this.sessionManager.isAuthenticated()) return this.offerSignUp();
      const saved = this.lists.hasValue() ? this.lists.value().saved : new Map<string, boolean | null>();
      const changed = [...saved].filter(([code, isSaved]) => isSaved !== this.isMarked(code));
      if (!changed.length) return this.editor.close();

      const isDone = await this.editor.send(async () => {
        const outcomes = await Promise.allSettled(changed.map(([code]) => this.send(code, saved)));
        if (outcomes.some(({ status }) => status === 'rejected'))
          throw new Error('An interest was not saved');
      });
      if (!isDone) return;
      void this.sessionManager.reloadDataSet(session.USER_PRODUCT_CATEGORY);
      this.events.publish(event.MY_INTEREST_CATEGORY_CHANGED);
      void this.viewUtils.presentToast('Preferencias actualizadas', 1000);
    });
  }

  /** `saved` says for each category whether the shop has it as an interest; null after a request that failed. */
  private load() {
    return this.sessionManager.getDataSet(session.PRODUCT_CATEGORY).pipe(
      switchMap((categories) =>
        this.sessionManager.refreshDataSet(session.USER_PRODUCT_CATEGORY).pipe(
          map((interests) => {
            const codes = new Set(interests.map(({ code }) => code));
            const saved = new Map<string, boolean | null>(
              categories.map(({ code }) => [code, codes.has(code)]),
            );
            return { categories, saved };
          }),
        ),
      ),
    );
  }

  private async send(code: string, saved: Map<string, boolean | null>): Promise<void> {
    const isMarked = this.isMarked(code);
    saved.set(code, null);
    if (isMarked) await this.categoryService.addUserCategory({ code });
    else await this.categoryService.removeUserCategory({ code });
    saved.set(code, isMarked);
  }

  private async offerSignUp(): Promise<void> {
    const message = this.texts.instant('messages.interestSelectionMessage');
    if (await this.viewUtils.showAuthDialog(message)) await this.viewUtils.goToRegistration();
  }
}
