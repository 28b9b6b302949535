import {
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  inject,
  OnDestroy,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { Header } from '@/components/header/header';
import { Icon } from '@/components/icon/icon';
import { ListState } from '@/components/list-state/list-state';
import { Near } from '@/components/near/near';
import { CartButton } from '@/modules/cart/components/cart-button/cart-button';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { DataSetNavigator } from '@/modules/datasets/data-set-navigator';
import { TileGrid } from '@/modules/product/components/tile-grid/tile-grid';
import { SearchBar } from '@/modules/search/components/search-bar/search-bar';
import { lastWord, replaceLastWord } from '@/modules/search/model/word-list';
import { LiveSearch } from '@/modules/search/providers/live-search';
import { WordListService } from '@/modules/search/providers/word-list-service';
import { Navigation } from '@/platform/navigation/navigation';
import { takeFocus } from '@/platform/navigation/screen-focus';
import { useScreen } from '@/platform/navigation/use-screen';
import { PressGuard } from '@/util/press-guard';
import { StringUtils } from '@/util/string-utils';
import { textOf } from '@/util/texts';

const PAUSE_MS = 800;
const SUGGESTIONS = 7;
/** A shorter text gets neither suggestions nor a list. */
const MIN_LENGTH = 2;

/** The search that suggests words at every keystroke, and finds products after a pause in the typing. */
@Component({
  selector: 'page-live-search',
  imports: [CartButton, Header, Icon, IonContent, IonSpinner, ListState, Near, SearchBar, TileGrid],
  providers: [LiveSearch],
  templateUrl: './live-search.html',
  styleUrl: './live-search.scss',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LiveSearchPage implements OnDestroy {
  private readonly navigation = inject(Navigation);
  private readonly viewUtils = inject(ViewUtils);
  protected readonly search = inject(LiveSearch);
  protected readonly related = new DataSetNavigator(this.search.related);
  private readonly words = toSignal(inject(WordListService).load());

  protected readonly searchQueryText = signal('');
  protected readonly hasText = computed(() => this.search.text().length >= MIN_LENGTH);
  private readonly isWordPicked = signal(false);
  protected readonly suggestions = computed(() => {
    const { search } = this;
    const text = this.searchQueryText();
    const hasLegacyList =
      search.status() === 'listed' && search.source() === 'legacy' && search.text() === text;
    if (text.length < MIN_LENGTH || !text.trim() || this.isWordPicked() || hasLegacyList) return [];
    // A word list that arrives after the products waits for the next text: its suggestions would push them down.
    const words = untracked(this.words);
    return words?.suggestionsContains(lastWord(text), SUGGESTIONS).filter(StringUtils.isNotEmpty) ?? [];
  });

  protected readonly waiting = 'assets/lottie/time.json';
  private readonly bar = viewChild.required(SearchBar);
  /** The line that says what was found, or else the way back to the filters. */
  private readonly result = viewChild<ElementRef<HTMLElement>>('result');
  /** After other filters were applied, unless somebody was typing again when the answer came. */
  protected readonly takesFocus = computed(() => {
    const hasAnswer = this.search.status() !== 'searching';
    return hasAnswer && this.search.isRefined() && !document.activeElement?.matches('input');
  });
  private readonly presses = new PressGuard();
  /** Set from a keystroke until its text is searched for. */
  private pause?: ReturnType<typeof setTimeout>;

  private readonly screen = useScreen();

  constructor() {
    // The button that opened the filters has gone with the former result.
    afterRenderEffect(() => {
      if (this.takesFocus()) takeFocus(this.result()?.nativeElement);
    });
  }

  ionViewDidEnter(): void {
    if (this.screen.visits() === 1) this.bar().focus();
  }

  ngOnDestroy(): void {
    clearTimeout(this.pause);
  }

  protected onInput(text: string): void {
    this.searchQueryText.set(text);
    this.isWordPicked.set(false);
    clearTimeout(this.pause);
    if (text.trim()) this.pause = setTimeout(() => this.searchTyped(), PAUSE_MS);
    else this.searchTyped();
  }

  protected reemplazarPalabra(word: string): void {
    this.searchQueryText.update((text) => replaceLastWord(text, word));
    this.isWordPicked.set(true);
    this.bar().focus();
    // Typing drops the filters, also when the word is picked before the pause is over.
    if (this.pause === undefined) this.search.replaceText(this.searchQueryText());
    else this.searchTyped();
  }

  protected openFilterModal(): Promise<void> {
    return this.presses.run(async () => {
      // A text typed just before the press has filters of its own, which come with its products.
      if (this.pause !== undefined) return this.searchTyped();
      const loading = () => this.navigation.load('FilterModalPage');
      if (!(await this.viewUtils.whileLoading(loading, textOf('messages.loadingFilters')))) return;
      const { filters } = this.search;
      // Closed by a tap outside, the modal could not hand back that the filters were cleared.
      const options = { backdropDismiss: false };
      const chosen = await this.navigation.openModal('FilterModalPage', { filters }, options);
      if (!chosen) return;
      await this.viewUtils.whileLoading(
        async () => this.search.applySearchFilters(chosen),
        textOf('messages.applyingFilters'),
      );
    });
  }

  private searchTyped(): void {
    clearTimeout(this.pause);
    this.pause = undefined;
    this.search.type(this.searchQueryText());
  }
}
