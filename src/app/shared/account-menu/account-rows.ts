import { inject } from '@angular/core';
import { EnvironmentManagerService } from '@core/environment/environment-manager.service';
import { SessionService } from '@core/services/session/session.service';
import { AppService } from '@core/services/ui/app.service';
import { Links } from '@platform/links';
import { PageContext } from '@platform/page-stack';

export interface AccountRow {
  label: string;
  /** A file in `assets/img/account/`. */
  icon: string;
  action: () => unknown;
}

export interface AccountCard {
  heading?: string;
  rows: readonly AccountRow[];
}

/** The cards of an account tab; a role's own pages head "MORE ACTIONS". Call it in a field: it injects. */
export function accountCards(
  termsPath: string,
  ownPages: readonly { label: string; icon: string; path: string }[] = [],
): AccountCard[] {
  const app = inject(AppService);
  const session = inject(SessionService);
  const links = inject(Links);
  const page = inject(PageContext);
  const { websiteUrl } = inject(EnvironmentManagerService).env;
  // A second tap while the page's code is coming would open it twice.
  const onRootTap = (path: string) => page.hold(() => app.goRoute([path]));
  const opens = (path: string) => () => onRootTap(path);
  const goLogout = () => session.envClearSession.emit();

  return [
    {
      rows: [
        { label: 'Edit profile', icon: 'edit_profile.png', action: opens('consumer_edit_profile') },
        { label: 'Address', icon: 'address.png', action: opens('consumer_edit_address') },
        { label: 'Cards', icon: 'cards.svg', action: opens('credit_card') },
      ],
    },
    {
      heading: 'MORE ACTIONS',
      rows: [
        ...ownPages.map(({ label, icon, path }) => ({ label, icon, action: opens(path) })),
        { label: 'Change your password', icon: 'change_password.png', action: opens('consumer_change_your_password') },
        {
          label: 'Notification settings',
          icon: 'notification_settings.png',
          action: opens('consumer_notification_settings'),
        },
        { label: 'Log out', icon: 'logout.png', action: goLogout },
      ],
    },
    {
      heading: 'INFORMATION',
      rows: [
        { label: 'Terms of Use', icon: 'terms_of_use.png', action: opens(termsPath) },
        { label: 'Privacy Policy', icon: 'privacy_policy.png', action: opens('privacy-policy') },
        { label: `Visit ${hostOf(websiteUrl)}`, icon: 'visit.png', action: () => links.web(websiteUrl) },
      ],
    },
  ];
}

/** A mistyped setting must not take the whole tab, and "Log out", with it. */
function hostOf(url: string): string {
  try {
    return new URL(url).host;
  } catch {
    return url;
  }
}
