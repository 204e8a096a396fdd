import { Injectable } from '@angular/core';
import type { JobDetailParams } from '../../models';

/** What a screen leaves for the job detail that it opens next. */
@Injectable({ providedIn: 'root' })
export class JobDetailService {
  params: JobDetailParams | null = null;
}
