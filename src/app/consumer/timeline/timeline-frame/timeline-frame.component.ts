/*
 * Frames a timeline page and passes its back and refresh actions on to the `JobTimeline` that the
 * page hands in. It keeps no job of its own: on each check it reads the timeline's current event
 * to place the scroll position and to decide on the chat button.
 */
import { ChangeDetectionStrategy, Component, DoCheck, ElementRef, Input, ViewChild } from '@angular/core';
import { AppService } from '@core/services/ui/app.service';
import { HBtnChatComponent } from '@shared/h-btn-chat/h-btn-chat.component';
import { PageFrame } from '@shared/page-frame';
import { FullScreenMapComponent } from '../../../maps/full-screen-map/full-screen-map.component';
import { HPointsRoutesMapComponent } from '../../../maps/h-points-routes-map/h-points-routes-map.component';
import { goHome, type JobTimeline } from '../job-timeline';

/** What all timeline pages stand in. Their content becomes the scrolling column, a `.foot` stays below it. */
@Component({
  selector: 'timeline-frame',
  templateUrl: './timeline-frame.component.html',
  styles: ':host { display: contents }',
  host: { '[class.has-chat]': 'showsChat' },
  imports: [PageFrame, HBtnChatComponent, FullScreenMapComponent, HPointsRoutesMapComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class TimelineFrameComponent implements DoCheck {
  @Input() timeline?: JobTimeline;
  @Input() hasChat = true;
  @ViewChild('scroller', { static: true }) private scroller?: ElementRef<HTMLElement>;
  private eventId?: number;

  constructor(
    protected readonly appService: AppService,
    element: ElementRef<HTMLElement>,
  ) {
    void appService.envSwipeBackIos(element.nativeElement).then(() => this.goPrev());
  }

  protected get showsChat(): boolean {
    // No chat until the timeline has taken a job with an event.
    return this.hasChat && !!this.timeline?.event;
  }

  /** A new event is read from its headline on. */
  ngDoCheck(): void {
    // Compares ids, since each load makes a new event object: reloading event 3 keeps the reader's
    // place, while event 4 scrolls to the top.
    const id = this.timeline?.event?.id;
    if (this.scroller && id !== this.eventId) this.scroller.nativeElement.scrollTop = 0;
    this.eventId = id;
  }

  goPrev(): void {
    // Goes home only when no timeline was handed in.
    void (this.timeline?.goPrev() ?? goHome(this.appService));
  }

  goRefresh(): void {
    void this.timeline?.refresh();
  }
}
