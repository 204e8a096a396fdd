import { ChangeDetectionStrategy, Component, EventEmitter, OnInit, Output } from '@angular/core';
import type { JobWasteBag } from '@core/models';
import { JobService } from '@core/services/jobs/job.service';
import { InlineDialogDirective } from '../../inline-dialog/inline-dialog.directive';

/** Asks over the page which kind of debris is to be added. It stays until the page takes it away. */
@Component({
  selector: 'bag-chooser',
  templateUrl: './bag-chooser.component.html',
  styleUrl: './bag-chooser.component.scss',
  imports: [InlineDialogDirective],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class BagChooserComponent implements OnInit {
  /** Null for "Other Items". */
  @Output() readonly chosen = new EventEmitter<JobWasteBag | null>();
  @Output() readonly closeTap = new EventEmitter<void>();
  /** The back key or Escape. */
  @Output() readonly dismissed = new EventEmitter<void>();

  constructor(private readonly jobService: JobService) {}

  get jobWasteBag(): JobWasteBag[] {
    return this.jobService.jobCreationData?.jobWasteBag ?? [];
  }

  ngOnInit(): void {
    void this.jobService.ensureCreationData('jobWasteBag');
  }
}
