import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { firstValueFrom, map, Observable } from 'rxjs';
import { Header } from '@/components/header/header';
import { Icon } from '@/components/icon/icon';
import { ListState } from '@/components/list-state/list-state';
import { QuickAccess } from '@/components/quick-access/quick-access';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { FAQ, HelpEntry, Topic } from '@/modules/support/model/help';
import { joinParagraphs, RefundSubject } from '@/modules/support/model/refund';
import { FAQsService } from '@/modules/support/providers/faqs-service';
import { RefundService } from '@/modules/support/providers/refund-service';
import { TopicsService } from '@/modules/support/providers/topics-service';
import { ScreenView } from '@/platform/analytics/analytics';
import { Navigation } from '@/platform/navigation/navigation';
import { ParamsOf } from '@/platform/navigation/screens';
import { useScreen } from '@/platform/navigation/use-screen';
import { PressGuard } from '@/util/press-guard';
import { StringUtils } from '@/util/string-utils';

type Kind = 'faqs' | 'topics' | 'policies';

interface Source {
  title: string;
  analytics?: ScreenView;
  hasQuickAccess?: boolean;
  list(): Observable<HelpEntry[]>;
  detail(entry: HelpEntry): Observable<Pick<HelpEntry, 'information'>>;
  /** What the text's own screen shows; without it the screen does not open. */
  shown(entry: HelpEntry): ParamsOf<'InformationPage'> | undefined;
}

const textAlone: Source['shown'] = ({ information }) => ({ information });

/**
 * The frequent questions, the help topics or the refund policies; each entry opens its text. No screen opens the
 * topics, `TopicsPage`: customers find help in `FAQsPage`.
 */
@Component({
  selector: 'page-help-list',
  imports: [Header, Icon, IonContent, ListState, QuickAccess],
  templateUrl: './help-list.html',
  styleUrl: './help-list.scss',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HelpListPage {
  private readonly faqs = inject(FAQsService);
  private readonly topics = inject(TopicsService);
  private readonly refunds = inject(RefundService);
  private readonly navigation = inject(Navigation);
  protected readonly viewUtils = inject(ViewUtils);
  private readonly presses = new PressGuard();

  readonly kind = input.required<Kind>();

  private readonly sources: Record<Kind, Source> = {
    faqs: {
      title: 'Preguntas Frecuentes',
      analytics: { name: 'Pantalla de FAQs', facebook: { id: 'FAQs' } },
      hasQuickAccess: true,
      list: () => this.faqs.getFAQs(),
      detail: (faq: FAQ) => this.faqs.getFAQDetail(faq),
      shown: textAlone,
    },
    topics: {
      title: 'Tópicos de Ayuda',
      hasQuickAccess: true,
      list: () => this.topics.getTopics(),
      detail: (topic: Topic) => this.topics.getTopicsDetails(topic),
      shown: textAlone,
    },
    policies: {
      title: 'POLÍTICAS DE DEVOLUCIONES',
      list: () =>
        this.refunds
          .getSubjects()
          .pipe(map((subjects) => subjects.filter(({ subjectId }) => StringUtils.isNotEmpty(subjectId)))),
      detail: (subject: RefundSubject) =>
        this.refunds.getSubjectDetails(subject).pipe(map((rows) => ({ information: joinParagraphs(rows) }))),
      shown: ({ information, description: title }) => (information ? { information, title } : undefined),
    },
  };
  protected readonly source = computed(() => this.sources[this.kind()]);
  protected readonly items = rxResource({ params: this.source, stream: ({ params }) => params.list() });
  private readonly screen = useScreen({ analytics: () => this.source().analytics });

  /** An answer stays in its entry, so that it is requested only once. */
  protected showDetail(entry: HelpEntry): Promise<void> {
    const source = this.source();
    const fetchDetail = () => firstValueFrom(source.detail(entry));
    return this.presses.run(async () => {
      try {
        entry.information ||= (await this.viewUtils.whileLoading(fetchDetail, '')).information;
      } catch {
        this.viewUtils.tell('messages.noAnswer');
        return;
      }
      const shown = source.shown(entry);
      if (shown && this.screen.isShown()) await this.navigation.push('InformationPage', shown);
    });
  }
}
