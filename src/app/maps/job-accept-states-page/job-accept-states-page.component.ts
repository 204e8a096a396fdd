/*
 * Shows the states that are active. They are loaded once when the page starts, filtered by their
 * flag and kept for the template; the way out is the app's own back navigation.
 */
import { ChangeDetectionStrategy, Component, OnInit } from '@angular/core';
import type { State } from '@core/models/state';
import { UserService } from '@core/services/session/user.service';
import { AppService } from '@core/services/ui/app.service';
import { HActionBarComponent } from '@shared/h-action-bar/h-action-bar.component';

@Component({
  selector: 'job-accept-states-page',
  templateUrl: './job-accept-states-page.component.html',
  styleUrl: './job-accept-states-page.component.scss',
  host: { class: 'scenery' },
  imports: [HActionBarComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class JobAcceptStatesPageComponent implements OnInit {
  activeStates: State[] = [];

  constructor(
    private readonly app: AppService,
    private readonly userService: UserService,
  ) {}

  ngOnInit(): void {
    // The list stays empty until the answer has come, so the template has to cope with no states.
    void this.userService.getStates().then((states) => (this.activeStates = states.filter(({ isActive }) => isActive)));
  }

  goPrev(): void {
    this.app.goBack();
  }
}
