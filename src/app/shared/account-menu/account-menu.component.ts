import { ChangeDetectionStrategy, Component, Input, OnInit } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MediaService } from '@core/services/media/media.service';
import { SessionService } from '@core/services/session/session.service';
import { UserService } from '@core/services/session/user.service';
import { catchError, EMPTY, from, of, Subject, switchMap } from 'rxjs';
import type { AccountCard } from './account-rows';
import { OwnFaceComponent } from './own-face.component';

/** Who is signed in, over cards of rows. It shows the stored user at once and reloads the profile behind that. */
@Component({
  selector: 'account-menu',
  templateUrl: './account-menu.component.html',
  styleUrl: './account-menu.component.scss',
  host: { class: 'column' },
  imports: [OwnFaceComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class AccountMenuComponent implements OnInit {
  /** Photo and name head the first one. */
  @Input({ required: true }) cards: readonly AccountCard[] = [];
  /** The reloaded profile is announced to the app. */
  @Input() announces = false;

  /** The photo as a data URL; null while the placeholder shows. */
  profileImage: string | null = null;

  private readonly photoWanted = new Subject<void>();

  constructor(
    private readonly userService: UserService,
    private readonly sessionService: SessionService,
    mediaService: MediaService,
  ) {
    this.photoWanted
      .pipe(
        switchMap(() => {
          const path = sessionService.currentUser?.profileImage;
          if (!path) return of(null);
          return from(mediaService.transportWebV2('profileImage', path, 'thumbnail300')).pipe(catchError(() => EMPTY));
        }),
        takeUntilDestroyed(),
      )
      .subscribe((photo) => (this.profileImage = photo));
    userService.envEditProfile.pipe(takeUntilDestroyed()).subscribe(() => this.photoWanted.next());
  }

  get profileName(): string {
    return this.sessionService.currentUser?.name ?? '';
  }

  ngOnInit(): void {
    this.photoWanted.next();
    this.userService.reloadProfile(this.announces).then(
      () => this.photoWanted.next(),
      () => {},
    );
  }
}
