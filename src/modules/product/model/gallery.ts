import { settings } from '@/config/settings';
import { ProductMedia } from '@/modules/catalogue/model/product-media';
import { StringUtils } from '@/util/string-utils';

export interface MediaItem {
  type: 'image' | 'gif';
  url: string;
  /** A small form of the same picture, to be seen until the large one is there. */
  preview?: string;
}

export interface VideoItem {
  /** The page that plays it. */
  url: string;
  thumbnail: string;
}

export interface Gallery {
  pictures: MediaItem[];
  videos: VideoItem[];
}

/** Addresses in this folder name the first of a numbered series. */
const NUMBERED = 'rararuzararodururari';

export function galleryOf(media: ProductMedia | null): Gallery {
  const { image, imageQty, gif, gifQty, video } = media ?? {};
  return {
    pictures: [
      ...withPreview(imageQty ? picturesOf(image, imageQty, 'image') : []),
      ...(gifQty ? picturesOf(gif, gifQty, 'gif') : []),
    ],
    videos: videosOf(video),
  };
}

function picturesOf(root: string | null | undefined, count: number, type: MediaItem['type']): MediaItem[] {
  const addresses = root?.includes(NUMBERED) ? series(root, count) : (root ?? '').split(';');
  return addresses.filter(StringUtils.isNotEmpty).map((url) => ({ type, url }));
}

/** The images for sharing. Here a single address in any folder names the first of a series. */
export function imageAddresses(media: ProductMedia | null): string[] {
  const { image, imageQty } = media ?? {};
  if (!image || !imageQty) return [];
  return (image.includes(';') ? image.split(';') : series(image, imageQty)).filter(StringUtils.isNotEmpty);
}

/** ".../7_1_600.jpg" with a count of 2 stands for ".../7_1_600.jpg" and ".../7_2_600.jpg". */
function series(root: string, count: number): string[] {
  if (count <= 1) return [root];
  const nameAt = root.lastIndexOf('/') + 1;
  const parts = root.slice(nameAt).split('_');
  const numbers = Array.from({ length: count }, (_, index) => index + 1);
  return numbers.map((number) => `${root.slice(0, nameAt)}${parts[0]}_${number}_${parts.at(-1)}`);
}

/** Some galleries begin with a small form of the picture that follows it. */
function withPreview(pictures: MediaItem[]): MediaItem[] {
  const [small, large, ...others] = pictures;
  return large && small?.url.includes('thumbnail') ? [{ ...large, preview: small.url }, ...others] : pictures;
}

function videosOf(ids: string | null | undefined): VideoItem[] {
  return (ids ?? '')
    .split(',')
    .map((id) => encodeURIComponent(id.replace(/\s/g, '')))
    .filter(StringUtils.isNotEmpty)
    .map((id) => ({
      url: `${settings.videoPageBase}/watch?v=${id}`,
      thumbnail: `${settings.videoStillBase}/vi/${id}/hqdefault.jpg`,
    }));
}
