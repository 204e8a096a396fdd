/*
 * Turns the blocks of a document into parts for the template, and opens the links that they
 * contain.
 */
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, Input } from '@angular/core';
import { EnvironmentManagerService } from '@core/environment/environment-manager.service';
import { Links } from '@platform/links';
import { TopFirstPipe } from '@shared/top-first/top-first.pipe';
import { Block } from './blocks';
import { layOut, Part } from './layout';

/** Draws one of the app's own legal texts, in the colour of the words around it. Its links open outside the app. */
@Component({
  selector: 'document-text',
  templateUrl: './document-text.component.html',
  styleUrl: './document-text.component.scss',
  imports: [NgTemplateOutlet, TopFirstPipe],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class DocumentTextComponent {
  protected parts: readonly Part[] = [];
  protected readonly separator = '-'.repeat(33);

  constructor(
    private readonly environment: EnvironmentManagerService,
    private readonly links: Links,
  ) {}

  /**
   * As a setter this lays the text out once for each new array, not on each check; changing the
   * same array in place would draw nothing new.
   */
  @Input({ required: true }) set blocks(blocks: readonly Block[]) {
    this.parts = layOut(blocks, this.environment.env);
  }

  protected openUrl(url: string, tap: Event): void {
    // Stops the browser's own action, so that the link opens through Links alone.
    tap.preventDefault();
    // Mail gets the bare address without its scheme; a web link that fails to open is passed over
    // silently.
    if (url.startsWith('mailto:')) this.links.mail(url.slice('mailto:'.length));
    else this.links.web(url).catch(() => {});
  }
}
