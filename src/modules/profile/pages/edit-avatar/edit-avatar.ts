import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Editor } from '@/components/form/editor';
import { Heard } from '@/components/heard/heard';
import { PhotoSources } from '@/components/photo-sources/photo-sources';
import { Picture } from '@/components/picture/picture';
import { AppConfig } from '@/config/config';
import { PhotoPicker } from '@/modules/core/providers/photo-picker';
import { ProfileHeader } from '@/modules/profile/components/profile-header/profile-header';
import { ProfileService } from '@/modules/profile/providers/profile-service';
import { PhotoSource } from '@/platform/camera';

/** Small, since the photo travels and is stored as text within the customer's record. */
const PHOTO = { size: 600, quality: 25, editable: true };

/** A new profile photo, from the album or the camera. */
@Component({
  selector: 'page-edit-avatar',
  imports: [Heard, IonContent, PhotoSources, Picture, ProfileHeader],
  templateUrl: './edit-avatar.html',
  styles:
    'img { justify-self: center; width: 256px; height: 256px; border-radius: var(--radius-full); object-fit: cover; }',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EditAvatarPage {
  private readonly photos = inject(PhotoPicker);
  private readonly profile = inject(ProfileService);
  private readonly editor = new Editor();

  protected readonly defaultPicture = AppConfig.app.defaultProfileImage;
  protected readonly photo = signal<string | null>(null);

  /** The photo is saved on its own, so a record that cannot be read does not stand in its way. */
  async ionViewWillEnter(): Promise<void> {
    if (this.profile.isComplete()) return;
    await this.editor.cover(() => this.profile.read()).catch(() => undefined);
  }

  protected pickPhoto(source: PhotoSource): Promise<void> {
    return this.editor.presses.run(async () => {
      const photo = await this.photos.pick('EditAvatarPage', source, PHOTO);
      if (photo) this.photo.set(photo);
    });
  }

  protected async save(): Promise<void> {
    const photo = this.photo();
    if (photo) await this.editor.save(() => this.profile.savePicture(photo));
    else this.editor.tell('messages.chooseAvatar');
  }
}
