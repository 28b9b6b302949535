import { ChangeDetectionStrategy, Component, computed, inject, input, resource } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import { ListState } from '@/components/list-state/list-state';
import { Sheet } from '@/components/sheet/sheet';
import { settings } from '@/config/settings';
import { StoryPage } from '@/modules/catalogue/model/maker-content';
import { IntcomexService } from '@/modules/catalogue/providers/intcomex-service';
import { clean } from '@/util/clean';

/**
 * A page of the maker's about the product. It runs its own scripts, so it is shown in a sandboxed frame
 * that cannot reach the app.
 */
@Component({
  selector: 'page-product-detail-story',
  imports: [ListState, Sheet],
  template: `
    <app-sheet heading="Más Detalles del Producto">
      @if (page.error()) {
        <app-list-state icon="sync" retry (retried)="page.reload()" />
      } @else if (frame(); as frame) {
        <iframe sandbox="allow-scripts" title="Más Detalles del Producto" [srcdoc]="frame"></iframe>
      } @else if (page.isLoading()) {
        <i class="skeleton"></i>
      }
    </app-sheet>
  `,
  styleUrl: './product-detail-story.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductDetailStoryPage {
  private readonly content = inject(IntcomexService);
  private readonly sanitizer = inject(DomSanitizer);

  readonly story = input<readonly StoryPage[]>();

  protected readonly page = resource({
    params: () => this.story()?.[0]?.URL,
    loader: async ({ params: address }) => {
      try {
        const { body } = await this.content.getProductStoryFromHtml(address);
        if (typeof body !== 'string') throw new Error('There is no page');
        return presented(body, address);
      } catch (failure) {
        console.error('Product story', clean(failure));
        throw failure;
      }
    },
  });

  protected readonly frame = computed(
    () => this.page.hasValue() && this.sanitizer.bypassSecurityTrustHtml(this.page.value()),
  );
}

/**
 * Scrolls to a chapter when the customer taps a link to it. Because of `<base>`, the frame would follow the link to the
 * maker's site and show the page there without `storyScript`.
 */
const toChapter = `addEventListener('click', (press) => {
  const link = press.target.closest('a[href]');
  if (!link?.hash || link.href !== new URL(link.hash, document.baseURI).href || press.defaultPrevented) return;
  press.preventDefault();
  const name = decodeURIComponent(link.hash.slice(1));
  (document.getElementById(name) ?? document.getElementsByName(name)[0])?.scrollIntoView();
})`;

/** Returns the maker's page with `storyScript` and without the class `pet-hide`, which hides chapters. */
function presented(page: string, address: string): string {
  return `<!doctype html>
    <base href="${new URL(address).href}">
    <script>${toChapter}</script>
    ${page.replaceAll('pet-hide', '')}
    <script async src="${settings.storyScript}" onerror="console.error('Failed to load the script.')"></script>`;
}
