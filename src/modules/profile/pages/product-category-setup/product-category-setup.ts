import { ChangeDetectionStrategy, Component, computed, inject, linkedSignal } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { map, switchMap } from 'rxjs';
import { Editor } from '@/components/form/editor';
import { Icon } from '@/components/icon/icon';
import { ListState } from '@/components/list-state/list-state';
import { Picture } from '@/components/picture/picture';
import { Skeleton } from '@/components/skeleton/skeleton';
import { AppConfig } from '@/config/config';
import { ProductCategoryService } from '@/modules/catalogue/providers/product-category-service';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { ProfileHeader } from '@/modules/profile/components/profile-header/profile-header';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { Events } from '@/util/events';
import { succeeds } from '@/util/succeeds';
import { textOf } from '@/util/texts';

const { event, session } = AppConfig;

/** Whether the shop has a category as an interest, by its key. After a request that failed nobody knows. */
type Saved = ReadonlyMap<string, boolean | 'unknown'>;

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
  private readonly viewUtils = inject(ViewUtils);
  private readonly editor = new Editor();
  private readonly customer = computed(() => this.sessionManager.getPrincipal()?.userId ?? null);

  protected readonly lists = rxResource({ params: this.customer, stream: () => this.load() });
  private readonly saved = linkedSignal<Saved>(() =>
    this.lists.hasValue() ? this.lists.value().saved : new Map(),
  );
  /** The keys of the marked tiles. A guest's marks stay through the sign-up. */
  protected readonly marked = linkedSignal<Saved, ReadonlySet<string>>({
    source: this.saved,
    computation: (saved, before) =>
      new Set([...saved.keys()].filter((key) => saved.get(key) === true).concat([...(before?.value ?? [])])),
  });
  private readonly changed = computed(() =>
    (this.lists.hasValue() ? this.lists.value().categories : []).filter(
      ({ key }) => this.saved().get(key) !== this.marked().has(key),
    ),
  );

  protected toggle(key: string): void {
    const marked = new Set(this.marked());
    if (!marked.delete(key)) marked.add(key);
    this.marked.set(marked);
  }

  protected save(): Promise<void> {
    return this.editor.presses.run(async () => {
      if (!this.sessionManager.isAuthenticated()) return this.offerSignUp();
      if (!this.changed().length) return this.editor.close();
      if (!(await this.editor.send(() => this.sendChanges()))) return;
      void this.sessionManager.reloadDataSet(session.USER_PRODUCT_CATEGORY);
      this.events.publish(event.MY_INTEREST_CATEGORY_CHANGED);
      void this.viewUtils.presentToast(textOf('messages.interestsSaved'), 1000);
    });
  }

  private load() {
    return this.sessionManager.getDataSet(session.PRODUCT_CATEGORY).pipe(
      switchMap((categories) =>
        this.sessionManager.refreshDataSet(session.USER_PRODUCT_CATEGORY).pipe(
          map((interests) => {
            const keys = new Set(interests.map(({ key }) => key));
            return {
              categories,
              saved: new Map(categories.map(({ key }) => [key, keys.has(key)])),
            };
          }),
        ),
      ),
    );
  }

  private async sendChanges(): Promise<void> {
    const saved = new Map(this.saved());
    await Promise.all(
      this.changed().map(async ({ code, key }) => {
        const isMarked = this.marked().has(key);
        const change = isMarked
          ? this.categoryService.addUserCategory({ code })
          : this.categoryService.removeUserCategory({ code });
        saved.set(key, (await succeeds(change)) ? isMarked : 'unknown');
      }),
    );
    this.saved.set(saved);
    if (this.changed().length) throw new Error('An interest was not saved');
  }

  private async offerSignUp(): Promise<void> {
    const message = textOf('messages.interestSelectionMessage');
    if (await this.viewUtils.showAuthDialog(message)) await this.viewUtils.goToRegistration();
  }
}
