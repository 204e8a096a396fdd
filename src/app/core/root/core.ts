export { LoadService } from '../services/load.service';
export { SessionService } from '../services/session.service';
export { AppDialogs } from './app-dialogs';
