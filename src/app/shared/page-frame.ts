import { HActionBarComponent } from './h-action-bar/h-action-bar.component';
import { HButtonComponent } from './h-button/h-button.component';
import { VersionAppPageComponent } from './version-label/version-label.component';

// The compiler looks for the list's members in the module that the list came from.
export { HActionBarComponent, HButtonComponent, VersionAppPageComponent };

/** What nearly every screen has, as one entry of its `imports`: the bar, buttons and the version label. */
export const PageFrame = [HActionBarComponent, HButtonComponent, VersionAppPageComponent] as const;
