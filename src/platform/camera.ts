import { Injectable } from '@angular/core';
import type { MediaResult } from '@capacitor/camera';
import { Capacitor } from '@capacitor/core';

export type PhotoSource = 'camera' | 'gallery';

export interface PhotoOptions {
  /** The longest side in pixels. The proportions stay, and a smaller picture is not enlarged. */
  size: number;
  /** Of the JPEG, from 0 to 100. */
  quality: number;
  /** Lets the customer crop the picture, on a phone. */
  editable?: boolean;
}

/** The phone's camera and photo album; a browser offers its file chooser for both. */
@Injectable({ providedIn: 'root' })
export class Camera {
  /** Resolves to a JPEG as a data URL. Rejects when the customer backs out, and when the photo cannot be read. */
  async pick(source: PhotoSource, { size, quality, editable }: PhotoOptions): Promise<string> {
    const { Camera: plugin } = await import('@capacitor/camera');
    const options = {
      targetWidth: size,
      targetHeight: size,
      correctOrientation: true,
      editable: editable ? ('in-app' as const) : ('no' as const),
      webUseInput: true,
    };
    const photo =
      source === 'camera'
        ? await plugin.takePhoto(options)
        : Capacitor.getPlatform() === 'android'
          ? await fromAndroidAlbum(size, editable)
          : (await plugin.chooseFromGallery(options)).results.at(0);
    if (!photo?.webPath) throw new Error('No photo came');
    try {
      return await toJpeg(photo.webPath, size, quality).catch(() =>
        // iPhones save photos in a format that their pages can read only from iOS 17 on, and add a smaller JPEG.
        toJpeg(`data:image/jpeg;base64,${photo.thumbnail}`, size, quality),
      );
    } finally {
      URL.revokeObjectURL(photo.webPath);
    }
  }
}

/**
 * `getPhoto` is deprecated, but `chooseFromGallery` closes the app where the picker comes from Google's services, and
 * can leave a dark screen over it. This one also makes a JPEG of whatever the album holds.
 */
async function fromAndroidAlbum(
  size: number,
  editable = false,
): Promise<Pick<MediaResult, 'webPath' | 'thumbnail'>> {
  const { Camera: plugin, CameraResultType, CameraSource } = await import('@capacitor/camera');
  const photo = await plugin.getPhoto({
    source: CameraSource.Photos,
    resultType: CameraResultType.Uri,
    // Twice the size, because the plugin scales imprecisely and the customer may crop the picture afterwards.
    width: 2 * size,
    height: 2 * size,
  });
  if (!editable || !photo.path) return photo;
  // The editor takes a path, not an address.
  return plugin.editURIPhoto({ uri: decodeURIComponent(photo.path.replace('file://', '')) });
}

/** Browsers ignore the plugin's size and quality, and an album may hold other formats. */
async function toJpeg(address: string, size: number, quality: number): Promise<string> {
  const image = new Image();
  image.src = address;
  await image.decode();

  const scale = Math.min(1, size / Math.max(image.naturalWidth, image.naturalHeight));
  const canvas = document.createElement('canvas');
  canvas.width = Math.max(1, Math.round(image.naturalWidth * scale));
  canvas.height = Math.max(1, Math.round(image.naturalHeight * scale));
  const context = canvas.getContext('2d');
  if (!context) throw new Error('The picture cannot be drawn');
  // What is transparent would turn black in a JPEG.
  context.fillStyle = '#fff';
  context.fillRect(0, 0, canvas.width, canvas.height);
  context.imageSmoothingQuality = 'high';
  context.drawImage(image, 0, 0, canvas.width, canvas.height);
  return canvas.toDataURL('image/jpeg', quality / 100);
}
