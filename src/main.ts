import { requestHome } from './app/start/head-start';

// What fails here, the app asks for again.
requestHome().catch(() => undefined);

void import('./app/bootstrap');
