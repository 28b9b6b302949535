import { bootstrapApplication } from '@angular/platform-browser';
import { completeWebView } from '@/platform/display/web-view';
import { MyApp } from './app';
import { appConfig } from './app.config';

completeWebView();
bootstrapApplication(MyApp, appConfig).catch((error) => console.error(error));
