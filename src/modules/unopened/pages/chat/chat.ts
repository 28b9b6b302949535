/*
 * Holds the conversation in one signal, which the samples replace and new messages extend. Showing
 * the screen starts listening for messages and loads the samples; hiding it ends both. Sent and
 * received messages take the same path into the list, past a check of who writes to whom. A second
 * effect scrolls to the end after the list or the picker changes.
 */
import {
  ChangeDetectionStrategy,
  Component,
  effect,
  ElementRef,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { catchError, EMPTY } from 'rxjs';
import { Header } from '@/components/header/header';
import { Icon } from '@/components/icon/icon';
import { Picture } from '@/components/picture/picture';
import { AppConfig } from '@/config/config';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { ChatMessage } from '@/modules/unopened/model/chat-message';
import { AGENT, ChatService, newMessage } from '@/modules/unopened/providers/chat-service';
import { useScreen } from '@/platform/navigation/use-screen';
import { Events } from '@/util/events';
import { EmojiPickerComponent } from './emoji-picker';
import { RelativeTime } from './relative-time';

/**
 * The support chat. It runs on sample data: what the customer types goes nowhere and stays pending. Not in use:
 * `ContactPage` says how to reach the customer service.
 */
@Component({
  selector: 'page-chat',
  imports: [EmojiPickerComponent, FormsModule, Header, Icon, IonContent, Picture, RelativeTime],
  templateUrl: './chat.html',
  styleUrl: './chat.scss',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class Chat {
  private readonly chat = inject(ChatService);
  private readonly content = viewChild.required(IonContent);
  private readonly editor = viewChild.required<ElementRef<HTMLTextAreaElement>>('editor');
  private readonly user = this.chat.getUserInfo();

  protected readonly sessionUser = inject(SessionManagerService).getPrincipal();
  protected readonly defaultPicture = AppConfig.app.defaultProfileImage;
  protected readonly msgList = signal<readonly ChatMessage[]>([]);
  protected readonly editorMsg = signal('');
  protected readonly showEmojiPicker = signal(false);

  constructor() {
    const { isShown } = useScreen();
    const received = inject(Events).on(AppConfig.event.CHAT_RECEIVED);
    // Runs again when `isShown` changes, after the cleanup of the run before, so there is at most
    // one live subscription and a message is not added twice.
    effect((onCleanup) => {
      if (!isShown()) return;
      const subscription = received.subscribe(({ message }) => this.pushNewMsg(message));
      // A failed load ends without a value, which leaves the list as it was.
      const samples = this.chat.getMsgList().pipe(catchError(() => EMPTY));
      // Added to the first subscription, so the one `unsubscribe` below also stops a load that is
      // still under way.
      subscription.add(samples.subscribe((messages) => this.msgList.set(messages)));
      onCleanup(() => subscription.unsubscribe());
    });
    // The last message stays in view, also once the picker has taken its room.
    effect((onCleanup) => {
      // These two reads only make the effect depend on the signals; their values are not used.
      this.msgList();
      this.showEmojiPicker();
      // A further change clears the waiting timer: two messages 100 ms apart cause one scroll, 500
      // ms after the first.
      const timer = setTimeout(() => void this.content().scrollToBottom(300), 400);
      onCleanup(() => clearTimeout(timer));
    });
  }

  /**
   * Trimming only decides whether there is something to send: a text of spaces is ignored, while '
   * Hola ' keeps its spaces. With the picker open the field is not focused, as that could bring up
   * the on-screen keyboard.
   */
  protected sendMsg(): void {
    if (!this.editorMsg().trim()) return;
    this.pushNewMsg(newMessage(this.user, AGENT, this.editorMsg()));
    this.editorMsg.set('');
    if (!this.showEmojiPicker()) this.editor().nativeElement.focus();
  }

  /**
   * The signal is changed first, so the test below sees the new state. Opening scrolls the text to
   * its end, where the emojis are added; closing returns the focus to the field.
   */
  protected switchEmojiPicker(): void {
    const editor = this.editor().nativeElement;
    this.showEmojiPicker.update((shows) => !shows);
    if (this.showEmojiPicker()) editor.scrollTop = editor.scrollHeight;
    else editor.focus();
  }

  /**
   * Accepts the two directions between this customer and the agent and silently drops the rest,
   * since the event can carry messages for other users. A new array is set because the signal
   * would not notice a push into the old one.
   */
  private pushNewMsg(message: ChatMessage): void {
    const goes = (from: string, to: string) => message.userId === from && message.toUserId === to;
    if (goes(this.user.id, AGENT.id) || goes(AGENT.id, this.user.id))
      this.msgList.update((list) => [...list, message]);
  }
}
