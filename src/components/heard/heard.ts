import { ChangeDetectionStrategy, Component, effect, ElementRef, inject, input, signal } from '@angular/core';
import { openDialogs } from '@/platform/dialogs';

/**
 * Says a text that shows elsewhere whenever it has changed. It waits until no dialog or indicator lies above: what
 * changes below them is hidden from screen readers, and not said.
 */
@Component({
  selector: 'app-heard',
  template: '{{ said() }}',
  host: { class: 'visually-hidden', role: 'status' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class Heard {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly text = input.required<string>();
  protected readonly said = signal('');

  constructor() {
    let known: string | undefined;
    effect(() => {
      const text = this.text();
      if (known !== undefined) void this.say();
      known = text;
    });
  }

  private async say(): Promise<void> {
    let dialog;
    while ((dialog = openDialogs().at(-1)) && !dialog.contains(this.host)) await dialog.onDidDismiss();
    this.said.set(this.text());
  }
}
