export { LoadService } from '../services/session/load.service';
export { SessionService } from '../services/session/session.service';
export { AppDialogs } from './app-dialogs';
export { PageTools } from './page-tools';
