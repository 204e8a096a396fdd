import { Injectable } from '@angular/core';
import settings from '../../../../settings.json';
import { jobTypeOptions, licenceClasses } from './environment-tables';

export type EnvironmentName = keyof typeof settings;
export type EnvironmentSet = typeof settings.prod;

export function environmentName(name: string | undefined): EnvironmentName {
  return name === 'dev' || name === 'test' ? name : 'prod';
}

/** Turns values like "/api/main/" into full URLs on the given host, so that readers never meet a relative one. */
export function resolveAddresses(set: EnvironmentSet, origin: string): EnvironmentSet {
  const resolved = { ...set };
  for (const key of Object.keys(resolved) as (keyof EnvironmentSet)[]) {
    if (resolved[key].startsWith('/')) {
      resolved[key] = (key === 'wssUrl' ? origin.replace(/^http/, 'ws') : origin) + resolved[key];
    }
  }
  return resolved;
}

@Injectable({ providedIn: 'root' })
export class EnvironmentManagerService {
  /** The token refresh is left out only for 1. */
  readonly typeLogin: number = 2;

  /** Hours of the day between which a job's time window must lie. */
  readonly tooLateHouse: number = 20;
  readonly tooEarlyHouse: number = 8;

  readonly driverWorkEnd: number = 20;
  readonly driverWorkStart: number = 6;

  /** Hours: how far ahead a job must start, and how long its time window is. */
  readonly minTimeJob: number = 4;
  readonly minTimeNewSmallJob: number = 2;
  readonly minTimeUsedSmallJob: number = 2;
  readonly minTimeExpeditedJob: number = 2;

  readonly dev = resolveAddresses(settings.dev, location.origin);
  readonly test = resolveAddresses(settings.test, location.origin);
  readonly prod = resolveAddresses(settings.prod, location.origin);
  readonly envType: EnvironmentName = environmentName(VENDARO_ENV);

  readonly optonsClasse = licenceClasses;
  readonly jobTypes = jobTypeOptions;

  readonly env: EnvironmentSet = this[this.envType];

  constructor() {
    console.info(`Environment: ${this.envType}`);
  }
}
