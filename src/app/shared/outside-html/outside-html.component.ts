import { ChangeDetectionStrategy, Component, Input } from '@angular/core';
import { Links } from '@platform/links';

/** HTML that a server has sent: sanitised, kept in its place, and with links that never replace the app. */
@Component({
  selector: 'outside-html',
  template: `<div [innerHTML]="html ?? ''"></div>`,
  styleUrl: './outside-html.component.scss',
  host: { '(click)': 'openLink($event)' },
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class OutsideHtmlComponent {
  @Input({ required: true }) html?: string | null;
  /** The address that relative links start from. Without one they do nothing. */
  @Input() base?: string;

  constructor(private readonly links: Links) {}

  /** Web pages, letters and calls open outside; anything else does nothing. */
  openLink(event: Event): void {
    const link = (event.target as Element).closest('a, area');
    if (!link) return;
    event.preventDefault();
    const address = link.getAttribute('href');
    const url = address && !address.startsWith('#') && parsed(address, this.base);
    if (!url) return;
    if (url.protocol === 'mailto:') this.links.mail(decoded(url.pathname));
    else if (url.protocol === 'tel:') this.links.dial(decoded(url.pathname));
    else this.links.web(url.href).catch(() => {});
  }
}

function parsed(address: string, base?: string): URL | undefined {
  try {
    return new URL(address, base);
  } catch {
    return undefined;
  }
}

/** A stray percent sign leaves the text as it is. */
function decoded(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}
