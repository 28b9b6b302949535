import { inject, Injectable } from '@angular/core';
import { defer, Observable } from 'rxjs';
import { Files } from '@/platform/storage/files';
import { succeeds } from '@/util/succeeds';

/** Keeps pictures as files on the phone, so that they show again without being fetched. */
@Injectable({ providedIn: 'root' })
export class ImageCachingService {
  private readonly files = inject(Files);

  downloadFile(url: string, fileName: string): Promise<boolean> {
    return succeeds(this.files.download(url, fileName));
  }

  checkIfFileIsDownloaded(fileName: string): Observable<boolean> {
    return defer(() => this.files.exists(fileName));
  }

  clearFile(fileName: string): Promise<boolean> {
    return succeeds(this.files.remove(fileName));
  }

  /** The address under which a page can show the picture, once it is there. */
  getFilePath(fileName: string): Observable<string> {
    return defer(() => this.files.pictureAddress(fileName));
  }
}
