import { Injectable } from '@angular/core';

export type AddressStepKind = 'from' | 'to';

@Injectable({ providedIn: 'root' })
export class CreateJobService {
  /** The later of the address steps that are open. */
  curentPageAdr: AddressStepKind | null = null;
}
