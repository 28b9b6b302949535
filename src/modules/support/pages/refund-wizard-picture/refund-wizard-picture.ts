import { ChangeDetectionStrategy, Component, inject, input, OnInit, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NonNullableFormBuilder, ReactiveFormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { Field } from '@/components/form/field';
import { check, FormChecks } from '@/components/form/form-checks';
import { Submit } from '@/components/form/submit';
import { Header } from '@/components/header/header';
import { Heard } from '@/components/heard/heard';
import { Icon } from '@/components/icon/icon';
import { PhotoSources } from '@/components/photo-sources/photo-sources';
import { Slide } from '@/components/slider/slide';
import { Slider } from '@/components/slider/slider';
import { PhotoPicker } from '@/modules/core/providers/photo-picker';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { RefundPicture } from '@/modules/orders/model/refund-line';
import { RefundItem } from '@/modules/support/model/refund-item';
import { RefundSender } from '@/modules/support/providers/refund-sender';
import { PhotoOptions, PhotoSource } from '@/platform/camera';
import { ignoreSecondTap } from '@/platform/navigation/double-tap';
import { Navigation } from '@/platform/navigation/navigation';
import { useScreen } from '@/platform/navigation/use-screen';
import { PressGuard } from '@/util/press-guard';
import { textOf } from '@/util/texts';

const PHOTO: PhotoOptions = { size: 600, quality: 25 };

/** The last step of a refund: a comment, photos, and the sending. */
@Component({
  selector: 'page-refund-wizard-picture',
  imports: [Field, Header, Heard, Icon, IonContent, PhotoSources, ReactiveFormsModule, Slide, Slider, Submit],
  templateUrl: './refund-wizard-picture.html',
  styleUrl: './refund-wizard-picture.scss',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RefundWizardPicturePage implements OnInit {
  private readonly navigation = inject(Navigation);
  private readonly photos = inject(PhotoPicker);
  private readonly sender = inject(RefundSender);
  private readonly viewUtils = inject(ViewUtils);
  private readonly checks = new FormChecks();

  readonly item = input.required<RefundItem>();

  protected readonly presses = new PressGuard();
  protected readonly form = inject(NonNullableFormBuilder).group({ comment: '' });
  protected readonly pictures = signal<readonly RefundPicture[]>([]);

  constructor() {
    useScreen();
    this.form.controls.comment.valueChanges
      .pipe(takeUntilDestroyed())
      .subscribe((comment) => (this.item().refundComment = comment));
  }

  ngOnInit(): void {
    const { refundComment = '', refundPictures } = this.item();
    this.form.setValue({ comment: refundComment });
    this.pictures.set(refundPictures);
  }

  protected pickPhoto(source: PhotoSource): Promise<void> {
    return this.presses.run(async () => {
      const image = await this.sender.keepDuring(this.item(), () =>
        this.photos.pick('RefundWizardPicturePage', source, PHOTO),
      );
      if (image) this.setPictures([...this.pictures(), { image, isSent: false }]);
    });
  }

  protected removeImage(picture: RefundPicture): void {
    // The same button then belongs to the next photo.
    ignoreSecondTap();
    this.setPictures(this.pictures().filter((other) => other !== picture));
  }

  protected confirmSave(): Promise<void> {
    return this.presses.run(async () => {
      const { comment } = this.form.controls;
      if (!this.checks.pass(check.filled([comment], 'messages.enterRefundReasonDetailValues'))) return;
      if (await this.viewUtils.showConfirm(textOf('messages.confirmReward'))) await this.save();
    });
  }

  protected cancel(): Promise<void> {
    return this.viewUtils.handleNavigation('Root');
  }

  private async save(): Promise<void> {
    const item = this.item();
    try {
      await this.viewUtils.whileLoading(() => this.sender.send(item), '');
    } catch {
      const refundId = item.refundOrderId;
      if (refundId) this.viewUtils.tell('messages.photosMissing', { refundId });
      else this.viewUtils.tell('messages.refundOrderCannotbeCreated');
      return;
    }
    await this.navigation.openModal('RefundWizardResultPage', { item });
    await this.cancel();
  }

  private setPictures(pictures: RefundPicture[]): void {
    this.item().refundPictures = pictures;
    this.pictures.set(pictures);
  }
}
