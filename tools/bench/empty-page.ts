import { ChangeDetectionStrategy, Component } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { IonApp, IonContent, provideIonicAngular } from '@ionic/angular';

/** What Angular and Ionic alone cost: the baseline for the start of the app. */
@Component({
  selector: 'app-root',
  imports: [IonApp, IonContent],
  template: '<ion-app><ion-content><p class="first">Quobi</p></ion-content></ion-app>',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class EmptyPage {}

void bootstrapApplication(EmptyPage, { providers: [provideIonicAngular({ mode: 'md' })] });
