import { Pipe, PipeTransform } from '@angular/core';
import { textOf } from '@/util/texts';

/** The app's text with this key. */
@Pipe({ name: 'text' })
export class TextPipe implements PipeTransform {
  readonly transform = textOf;
}
