import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject, input, OnInit } from '@angular/core';
import { NonNullableFormBuilder, ReactiveFormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { Editor } from '@/components/form/editor';
import { Field } from '@/components/form/field';
import { check, FormChecks } from '@/components/form/form-checks';
import { Submit } from '@/components/form/submit';
import { Header } from '@/components/header/header';
import { Sheet } from '@/components/sheet/sheet';
import { DEFAULT_NAME, WishList, WishListEntry } from '@/modules/wish-lists/model/wish-list';
import { WishListHelperService } from '@/modules/wish-lists/providers/wish-list-helper-service';
import { WishListService } from '@/modules/wish-lists/providers/wish-list-service';
import { Phone } from '@/platform/phone';
import { StringUtils } from '@/util/string-utils';

/** Creates a wish list, or changes the name and description of one. A heart opens it as a modal. */
@Component({
  selector: 'page-edit-wishlist',
  imports: [Field, Header, IonContent, NgTemplateOutlet, ReactiveFormsModule, Sheet, Submit],
  templateUrl: './edit-wishlist.html',
  styleUrl: './edit-wishlist.scss',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EditWishListPage implements OnInit {
  private readonly helper = inject(WishListHelperService);
  private readonly wishLists = inject(WishListService);
  private readonly checks = new FormChecks();
  protected readonly phone = inject(Phone);
  protected readonly editor = new Editor<Pick<WishList, 'wishListId'>>();

  /** Without one, a list is created. */
  readonly selectedWishlist = input<WishList | null>();
  readonly modal = input(false);
  readonly overlay = this.editor.overlay;

  protected readonly form = inject(NonNullableFormBuilder).group({ name: '', description: '' });

  /** The edited list, or a new one as an earlier attempt to save has sent it. */
  private sent?: WishListEntry | null;
  /**
   * The lists that existed before the first attempt to save. The shop may have saved the new list although the request
   * failed. An equal list that is not among these is then the new one.
   */
  private others: readonly WishList[] = [];

  ngOnInit(): void {
    const list = this.selectedWishlist();
    this.sent = list;
    this.form.setValue({ name: list?.name ?? '', description: list?.description ?? '' });
  }

  protected save(): Promise<void> {
    return this.editor.presses.run(async () => {
      const { name } = this.form.controls;
      if (StringUtils.isEmpty(name.value) && (await this.isFirstListOfHeart())) name.setValue(DEFAULT_NAME);
      if (!this.checks.pass(check.filled([name]))) return;

      const saved = await this.editor.send(() => this.send());
      if (saved) await (this.modal() ? this.overlay.close(saved.result) : this.editor.closeSoon());
    });
  }

  /** A customer who is saving their first product need not think of a name. */
  private async isFirstListOfHeart(): Promise<boolean> {
    if (!this.modal() || this.selectedWishlist()) return false;
    return (await this.helper.readLists().catch(() => null))?.length === 0;
  }

  private async send(): Promise<Pick<WishList, 'wishListId'>> {
    const entries = this.form.getRawValue();
    if (!this.sent) this.others = await this.helper.readLists();
    let wishListId = this.sent ? await this.helper.idOf(this.sent, this.others) : null;
    this.sent = { ...entries, wishListId };
    this.helper.forgetLists();
    if (wishListId) await this.wishLists.modifyWhishList({ ...entries, wishListId });
    else wishListId = (await this.wishLists.addWhishList(entries))?.wishListId ?? null;
    await this.helper.reloadLists();
    return { wishListId };
  }
}
