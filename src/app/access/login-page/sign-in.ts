import { Injectable } from '@angular/core';
import { AuthToken } from '@core/models/auth-token';
import { AppService } from '@core/services/ui/app.service';
import { DriverService } from '@core/services/drivers/driver.service';
import { LoadService } from '@core/services/session/load.service';
import { SessionService } from '@core/services/session/session.service';
import { CLIENT_ID, UserService } from '@core/services/session/user.service';
import { wait } from '@platform/time';

/** What follows LOG IN. It loads after the sign-in page, which has to be there first. */
@Injectable({ providedIn: 'root' })
export class SignIn {
  constructor(
    private readonly appService: AppService,
    private readonly userService: UserService,
    private readonly sessionService: SessionService,
    private readonly loadService: LoadService,
    private readonly driverService: DriverService,
  ) {}

  async signIn(username: string, password: string): Promise<void> {
    const { token } = await this.userService.sendLoginRequest({ username, password, client_id: CLIENT_ID });
    this.sessionService.startSession(new AuthToken(token));
    await this.userService.reloadProfile();
    this.loadService.connect();
  }

  /** The user is signed in: whatever fails from here on, the start menu is always open to them. */
  async goOn(): Promise<void> {
    try {
      const { customerActiveJobs, driverActiveJobs } = await this.userService.getUserHasActiveJobs();
      if (customerActiveJobs > 0) {
        await this.sessionService.saveTypeLogin('consumer');
        await this.appService.goRoute(['tab_home']);
        return;
      }
      if (driverActiveJobs > 0) {
        this.driverService.enterDriverSide();
        await this.loadService.goCheckDriverErrorRegitry();
        await wait(100); // The check leaves only now.
        return;
      }
    } catch (error) {
      console.warn(error);
      if (!this.sessionService.token) return;
    }
    if (this.sessionService.currentUser?.driver) void this.userService.goAccerpNewTermsDriver();
    await this.appService.goRoute(['start-menu'], null, true);
  }
}
