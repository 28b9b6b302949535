import { Injectable } from '@angular/core';
import { Capacitor, CapacitorHttp } from '@capacitor/core';
import { timeLimits } from '@/platform/http/native-http';

/**
 * The app's private files, which stay on the phone across restarts. An operation that fails rejects. Only
 * `ImageCachingService` keeps any, and no screen uses that yet.
 */
@Injectable({ providedIn: 'root' })
export class Files {
  /** Downloads a file, replacing an earlier file of that name. */
  async download(url: string, name: string): Promise<void> {
    const data = await fetchFile(url);
    const { filesystem, file } = await open(name);
    await filesystem.writeFile({ ...file, data });
  }

  async exists(name: string): Promise<boolean> {
    try {
      const { filesystem, file } = await open(name);
      await filesystem.stat(file);
      return true;
    } catch {
      return false;
    }
  }

  async remove(name: string): Promise<void> {
    const { filesystem, file } = await open(name);
    await filesystem.deleteFile(file);
  }

  /** The address under which a page can show a picture file. */
  async pictureAddress(name: string): Promise<string> {
    const { filesystem, file } = await open(name);
    if (Capacitor.isNativePlatform()) return Capacitor.convertFileSrc((await filesystem.getUri(file)).uri);
    return `data:image/jpeg;base64,${asBase64((await filesystem.readFile(file)).data)}`;
  }
}

/** The file's content in Base64. */
export async function fetchFile(address: string): Promise<string> {
  // Phones block `http:`, with which some of the shop's picture addresses begin.
  const url = Capacitor.isNativePlatform() ? address.replace(/^http:/, 'https:') : address;
  const { read: connectTimeout, read: readTimeout } = timeLimits;
  const reply = await CapacitorHttp.get({ url, responseType: 'blob', connectTimeout, readTimeout });
  if (reply.status !== 200) throw new Error(`No file: status ${reply.status}`);
  return asBase64(reply.data);
}

function asBase64(data: unknown): string {
  if (typeof data !== 'string') throw new Error('No Base64');
  return data;
}

/** Encoded, any text is a safe name: it leads to no other folder and needs no further encoding in an address. */
async function open(name: string) {
  const { Filesystem: filesystem, Directory } = await import('@capacitor/filesystem');
  const path = encodeURIComponent(name).replaceAll('%', '$');
  return { filesystem, file: { path, directory: Directory.Data } };
}
